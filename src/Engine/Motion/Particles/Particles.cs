using System.Numerics;
using SkiaSharp;

namespace Velmora.Engine;

/// <summary>
/// Throws out many small pictures: sparks, coins, smoke, paper. Y is up, degrees turn from right (0) over up (90);
/// two numbers "min max" mean a random value between them.
/// </summary>
/// <remarks>Ready ones lie in the templates "effects/...": use them in a template or play them with <see cref="Effects"/>.</remarks>
public sealed partial class Particles : Visual
{
    private readonly List<Particle> _live = [];
    private float _time;
    private float _owed;
    private bool _emits;

    public enum Source
    {
        Point,

        /// <summary>Anywhere in a circle of <see cref="Radius"/>.</summary>
        Circle,

        /// <summary>On the edge of that circle, flying outwards.</summary>
        Ring,

        /// <summary>Anywhere in the object's rectangle.</summary>
        Box,
    }

    public Particles() => Touchable = false;

    /// <summary>The pictures, one chosen for each particle.</summary>
    public Sprite[] Sprites { get; set; } = [];

    /// <summary>Thrown at once at the start (and again at the start of each loop).</summary>
    public int Burst { get; set; }

    /// <summary>Thrown per second while it lasts.</summary>
    public float Rate { get; set; }

    /// <summary>Seconds it goes on throwing.</summary>
    public float Duration { get; set; } = 1;

    public bool Loop { get; set; }

    /// <summary>Plays by itself when the object becomes active.</summary>
    public bool Auto { get; set; } = true;

    /// <summary>Seconds before the first one.</summary>
    public float Delay { get; set; }

    /// <summary>Most that fly at once.</summary>
    public int Most { get; set; } = 200;

    /// <summary>Seconds that one lives.</summary>
    public Vector2 Life { get; set; } = new(1, 1);

    public Source From { get; set; }

    public float Radius { get; set; } = 50;

    public float Direction { get; set; } = 90;

    /// <summary>Degrees over which the directions spread.</summary>
    public float Spread { get; set; } = 360;

    /// <summary>Units a second.</summary>
    public Vector2 Speed { get; set; } = new(100, 200);

    /// <summary>Change of speed a second; negative falls.</summary>
    public float Gravity { get; set; }

    /// <summary>Part of the speed lost in a second.</summary>
    public float Drag { get; set; }

    /// <summary>Height of a picture in units.</summary>
    public Vector2 Size { get; set; } = new(40, 40);

    public Vector2 Rotation { get; set; }

    /// <summary>Degrees a second.</summary>
    public Vector2 Spin { get; set; }

    /// <summary>Turns a second about the picture's own axis.</summary>
    public Vector2 Tumble { get; set; }

    /// <summary>Sways from side to side by so many units a second.</summary>
    public float Sway { get; set; }

    /// <summary>Points along its way, stretched by this much for each 1000 units a second.</summary>
    public float Stretch { get; set; }

    /// <summary>Where all end up: thrown freely, they are drawn there ever more strongly. Null lets them fly.</summary>
    public SceneObject? Target { get; set; }

    /// <summary>Part of its life that one flies freely before the target draws it.</summary>
    public float FreeFor { get; set; } = 0.3f;

    /// <summary>Called for each that reaches the target.</summary>
    public Action? Landed { get; set; }

    /// <summary>Tints, one chosen for each particle.</summary>
    public SKColor[] Colors { get; set; } = [SKColors.White];

    /// <summary>Adds its light to what lies below.</summary>
    public bool Glow { get; set; }

    /// <summary>What already flies stays where it is when the emitter moves.</summary>
    public bool World { get; set; }

    /// <summary>Size over the life, as factor: "0 0; 0.1 1; 1 0", with times from 0 to 1.</summary>
    public string SizeOverLife { set => _sizes = ClipKeys.Parse(value); }

    public string AlphaOverLife { set => _alphas = ClipKeys.Parse(value); }

    /// <summary>A further tint over the life: "0 #FFFFFF; 1 #FF4020".</summary>
    public string ColorOverLife { set => _colors = ClipKeys.Parse(value); }

    /// <summary>Drawing order of its object; see <see cref="SortingOrder"/>.</summary>
    public int Order
    {
        get => Object.Get<SortingOrder>()?.Order ?? 0;
        set => Object.GetOrAdd<SortingOrder>().Order = value;
    }

    /// <summary>How many fly now.</summary>
    public int LiveCount => _live.Count;

    /// <summary>Still throws, or some still fly.</summary>
    public bool IsPlaying => _emits || _live.Count > 0;

    /// <summary>From the start; those that still fly go on.</summary>
    public void Play()
    {
        _emits = true;
        _time = -Delay;
        _owed = 0;
        if (Delay <= 0)
        {
            Emit(Burst);
        }
    }

    /// <summary>Throws no more.</summary>
    /// <param name="clear">Also takes away those that fly.</param>
    public void Stop(bool clear = false)
    {
        _emits = false;
        if (clear)
        {
            _live.Clear();
            Changed();
        }
    }

    /// <summary>Throws a number at once.</summary>
    public void Emit(int count)
    {
        if (Sprites.Length == 0)
        {
            return;
        }

        for (var i = 0; i < count && _live.Count < Most; i++)
        {
            _live.Add(Throw());
        }
    }

    protected override void OnEnabled()
    {
        _live.EnsureCapacity(Most);
        if (Auto)
        {
            Play();
        }
    }

    protected override void OnDisabled() => Stop(clear: true);

    protected override void OnUpdate()
    {
        var seconds = Clock.Delta;
        if (!IsPlaying || seconds <= 0)
        {
            return;
        }

        Move(seconds);
        if (_emits)
        {
            Continue(seconds);
        }

        Changed();
    }

    private void Continue(float seconds)
    {
        var before = _time;
        _time += seconds;
        if (_time < 0)
        {
            return;
        }

        if (before < 0)
        {
            Emit(Burst);
        }

        if (_time >= Duration)
        {
            if (!Loop)
            {
                _emits = false;
                return;
            }

            _time -= Math.Max(Duration, seconds);
            Emit(Burst);
        }

        _owed += Rate * seconds;
        var whole = (int)_owed;
        _owed -= whole;
        Emit(whole);
    }

    private void Move(float seconds)
    {
        var kept = 0;
        var drag = MathF.Pow(1 - Math.Clamp(Drag, 0, 0.999f), seconds);
        var sway = Sway * seconds;
        var landed = 0;
        var target = Target is { IsDestroyed: false } end ? World ? end.WorldPosition : Object.ToLocal(end.WorldPosition) : (Vector2?)null;
        for (var i = 0; i < _live.Count; i++)
        {
            var p = _live[i];
            p.Age += seconds;
            if (p.Age >= p.Life)
            {
                landed++;
                continue;
            }

            p.Speed.Y += Gravity * seconds;
            p.Speed *= drag;
            p.Position += p.Speed * seconds;
            p.Position.X += sway * MathF.Sin((p.Age * 3) + (p.Life * 40));
            if (target is { } at)
            {
                p.Position = Vector2.Lerp(p.Position, at, 1 - (WayLeft(p, p.Age) / WayLeft(p, p.Age - seconds)));
            }

            p.Rotation += p.Spin * seconds;
            p.Tumble += p.TumbleSpeed * seconds;
            _live[kept++] = p;
        }

        _live.RemoveRange(kept, _live.Count - kept);
        for (; landed > 0 && target is not null; landed--)
        {
            Landed?.Invoke();
        }
    }

    /// <summary>Part of the way to the target that is still to go at an age.</summary>
    private float WayLeft(in Particle p, float age) =>
        Math.Max(0.0001f, 1 - Easing.At(Ease.InQuad, Math.Clamp(((age / p.Life) - FreeFor) / (1 - FreeFor), 0, 1)));

    private Particle Throw()
    {
        var direction = Direction + (Random.Shared.NextSingle() - 0.5f) * Spread;
        var position = Vector2.Zero;
        switch (From)
        {
            case Source.Circle:
                position = Towards(Random.Shared.NextSingle() * 360) * Radius * MathF.Sqrt(Random.Shared.NextSingle());
                break;
            case Source.Ring:
                position = Towards(direction) * Radius;
                break;
            case Source.Box:
                position = Object.RectMin + new Vector2(Random.Shared.NextSingle(), Random.Shared.NextSingle()) * Object.Size;
                break;
        }

        var speed = Towards(direction) * Between(Speed);
        var size = Between(Size);
        if (World)
        {
            var matrix = Object.WorldMatrix;
            position = Vector2.Transform(position, matrix);
            speed = Vector2.TransformNormal(speed, matrix);
            size *= Object.WorldPose.Scale.Y;
        }

        return new Particle
        {
            Position = position,
            Speed = speed,
            Life = Math.Max(0.01f, Between(Life)),
            Size = size,
            Rotation = Between(Rotation),
            Spin = Between(Spin),
            Tumble = Random.Shared.NextSingle(),
            TumbleSpeed = Between(Tumble),
            Sprite = Random.Shared.Next(Sprites.Length),
            Color = Random.Shared.Next(Math.Max(1, Colors.Length)),
        };
    }

    private static Vector2 Towards(float degrees)
    {
        var (y, x) = MathF.SinCos(degrees * MathF.PI / 180);
        return new Vector2(x, y);
    }

    private static float Between(Vector2 range) => float.Lerp(range.X, range.Y, Random.Shared.NextSingle());
}
