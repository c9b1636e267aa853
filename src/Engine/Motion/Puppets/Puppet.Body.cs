/*
 * Adds breathing, blinking, glances and talking to the current pose, then works out a matrix for
 * each part. PrepareBody sizes the arrays to the model and must run before Move, which does one
 * step of time. Breathe and Look add to the joints in _pose, so they need a newly set pose each
 * step or their changes would pile up. Place reads those joints and therefore comes last; it also
 * lets loose parts swing through Follow.
 */
using System.Numerics;

namespace Velmora.Engine;

/// <summary>What the body does by itself, and where that puts its parts.</summary>
public sealed partial class Puppet
{
    private const float BreathSeconds = 3.3f;

    // Of every part: from its drawing to the posed figure, both in the drawing's units, Y down.
    private Matrix3x2[] _places = [];
    private Swing[] _swings = [];
    private int _head = -1;
    private int _body = -1;
    private bool _isFresh;
    /// <summary>
    /// False until Place has gone through all parts once, because before that no swing has a last
    /// pivot to measure from.
    /// </summary>
    private bool _swingsKnow;
    private Vector2? _lookAt;
    private Vector2 _look;
    private Vector2 _glance;
    /// <summary>
    /// The random start keeps several puppets from breathing in step.
    /// </summary>
    private float _age = Random.Shared.NextSingle() * 10;
    private float _blinkIn = 1 + Random.Shared.NextSingle() * 3;
    private float _glanceIn = 2;
    private float _mouth;

    /// <summary>A loose part's own movement.</summary>
    private struct Swing
    {
        public float Angle;
        public float Speed;
        public Vector2 LastPivot;
        public float LastTurn;
    }

    private void PrepareBody()
    {
        var parts = _model?.Parts ?? [];
        _places = new Matrix3x2[parts.Length];
        Array.Fill(_places, Matrix3x2.Identity);
        _swings = new Swing[parts.Length];
        _swingsKnow = false;
        // Stays -1 when the model has no such part, which Look checks before it touches the joint.
        _head = Array.FindIndex(parts, p => p.Name == "head");
        _body = Array.FindIndex(parts, p => p.Name == "body");
    }

    private void Move(float seconds)
    {
        _age += seconds;
        if (Alive)
        {
            Breathe();
            Blink(seconds);
        }

        Look(seconds);
        Talk();
        Place(seconds);
    }

    private void Breathe()
    {
        var breath = MathF.Sin(_age * 2 * MathF.PI / BreathSeconds);
        // The same wave 0.35 seconds behind, so head and arms follow the chest.
        var late = MathF.Sin((_age - 0.35f) * 2 * MathF.PI / BreathSeconds);
        for (var i = 0; i < _pose.Joints.Length; i++)
        {
            ref var joint = ref _pose.Joints[i];
            switch (_model!.Parts[i].Name)
            {
                case "body":
                    joint.Scale *= new Vector2(1 + 0.006f * breath, 1 + 0.014f * breath);
                    break;
                case "head":
                    joint.Turn += 0.9f * MathF.Sin(_age * 0.9f);
                    joint.Move.Y += 2.2f * late;
                    break;
                case "arm_l" or "wing_l":
                    joint.Turn -= 1.6f * late;
                    break;
                case "arm_r" or "wing_r":
                    joint.Turn += 1.6f * late;
                    break;
            }
        }
    }

    private void Blink(float seconds)
    {
        const float Closing = 0.06f;
        const float Shut = 0.11f;
        // Counts down to the blink; below zero, its negative is the time since the blink began.
        _blinkIn -= seconds;
        if (_blinkIn < 0)
        {
            var t = -_blinkIn;
            // Half closed at 0.03 seconds, shut from 0.06 to 0.11, half open at 0.155, open at
            // 0.2. The maximum lets a pose that closes the eyes further win.
            _pose.Blink = Math.Max(_pose.Blink, t < Closing ? t / Closing : t < Shut ? 1 : Math.Max(0, 1 - (t - Shut) / 0.09f));
            if (t > 0.22f)
            {
                // Now and then twice in a row.
                _blinkIn = Random.Shared.Next(5) == 0 ? 0.05f : 1.8f + Random.Shared.NextSingle() * 3.6f;
            }
        }
    }

    /// <summary>
    /// A point to look at goes before the pose's own look, and glances fill in only when the pose
    /// gives none. The eyes cover 16 times the seconds of the remaining gap, at most all of it, so
    /// a long frame cannot throw them past the goal.
    /// </summary>
    private void Look(float seconds)
    {
        var wanted = _pose.Look;
        if (_lookAt is { } point && _head >= 0)
        {
            var way = point - PointOf("head");
            // Closer than one unit there is no useful direction, and normalizing a zero vector
            // would give NaN.
            wanted = way.LengthSquared() < 1 ? Vector2.Zero : Vector2.Normalize(way);
            // Mirroring swaps the sides, so X is turned round to keep the eyes on the point.
            wanted.X *= _mirrored ? -1 : 1;
        }
        else if (Alive && wanted == Vector2.Zero)
        {
            _glanceIn -= seconds;
            if (_glanceIn < 0)
            {
                _glanceIn = 1.2f + Random.Shared.NextSingle() * 2.5f;
                // Half of the time straight ahead, otherwise up to 0.6 to either side and from 0.2
                // down to 0.3 up.
                _glance = Random.Shared.Next(2) == 0 ? Vector2.Zero : new Vector2(Random.Shared.NextSingle() * 1.2f - 0.6f, Random.Shared.NextSingle() * 0.5f - 0.2f);
            }

            wanted = _glance;
        }

        // Eyes jump, they do not glide.
        _look += (wanted - _look) * Math.Min(1, seconds * 16);
        if (_head >= 0)
        {
            _pose.Joints[_head].Turn -= _look.X * 2.5f;
            _pose.Joints[_head].Move += new Vector2(_look.X * 4, _look.Y * 4);
        }
    }

    private void Talk()
    {
        // An uneven beat reads as words.
        var beat = 0.5f + 0.5f * MathF.Sin(_age * 21) * MathF.Cos(_age * 7.3f);
        // Zero or less shuts the mouth and 2 or more holds it open. Between them the value scales
        // the beat: 0.5 at a beat of 0.8 opens it by 0.4.
        _mouth = _pose.Talk <= 0 ? 0 : _pose.Talk >= 2 ? 1 : _pose.Talk * beat;
    }

    private void Place(float seconds)
    {
        var model = _model!;
        var root = About(model.Ground, _pose.Root, 0);
        // Order must name a parent before its children, since each part builds on the parent's
        // matrix from this same pass.
        foreach (var i in model.Order)
        {
            var part = model.Parts[i];
            var parent = part.Parent == PuppetModel.Root ? root : _places[part.Parent];
            var swing = part.Loose > 0 ? Follow(ref _swings[i], part, parent, seconds) : 0;
            _places[i] = About(part.Pivot, _pose.Joints[i], swing) * parent;
        }

        _swingsKnow = true;
    }

    /// <summary>A loose part lags behind the movement of its joint, and swings on when that stops.</summary>
    private float Follow(ref Swing swing, PuppetPart part, in Matrix3x2 parent, float seconds)
    {
        var pivot = Vector2.Transform(part.Pivot, parent);
        var turn = MathF.Atan2(parent.M12, parent.M11) * 180 / MathF.PI;
        // Without an earlier pivot or any time passed there is no speed to measure, so the swing
        // starts again at rest.
        if (!_swingsKnow || seconds <= 0)
        {
            swing = new Swing { LastPivot = pivot, LastTurn = turn };
            return 0;
        }

        var speed = (pivot - swing.LastPivot) / seconds;
        var turning = (turn - swing.LastTurn) / seconds;
        (swing.LastPivot, swing.LastTurn) = (pivot, turn);
        // So fast a move is a jump, not a motion, and must not kick the part. The last pivot is
        // already the new one, so the next step measures from there.
        if (speed.LengthSquared() > 6000 * 6000)
        {
            return swing.Angle;
        }

        var hangs = part.Place + part.Size / 2 - part.Pivot;
        // A part centred on its pivot has no direction of its own and counts as hanging straight
        // down.
        hangs = hangs.LengthSquared() < 1 ? new Vector2(0, 1) : Vector2.Normalize(hangs);
        // Only movement across the hanging direction counts: for a part hanging straight down, 500
        // units a second to the right give -8 degrees, vertical movement none.
        var wanted = (hangs.X * speed.Y - hangs.Y * speed.X) * 0.016f + turning * 0.05f;
        wanted = Math.Clamp(wanted * part.Loose, -28, 28);
        // A spring with weak damping: it passes its goal and settles over several swings of about
        // half a second. The goal ends at 28 degrees and the angle at 40, which leaves room for
        // that.
        swing.Speed += ((wanted - swing.Angle) * 170 - swing.Speed * 9) * seconds;
        swing.Angle = Math.Clamp(swing.Angle + swing.Speed * seconds, -40, 40);
        return swing.Angle;
    }

    /// <summary>The drawing has Y down, so upward moves and counter-clockwise turns change their sign.</summary>
    private static Matrix3x2 About(Vector2 pivot, in PuppetJoint joint, float swing) =>
        Matrix3x2.CreateTranslation(-pivot)
        * Matrix3x2.CreateScale(joint.Scale)
        * Matrix3x2.CreateRotation((swing - joint.Turn) * MathF.PI / 180)
        * Matrix3x2.CreateTranslation(pivot.X + joint.Move.X, pivot.Y - joint.Move.Y);
}
