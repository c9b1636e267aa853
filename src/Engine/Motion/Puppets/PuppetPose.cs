using System.Numerics;

namespace Velmora.Engine;

/// <summary>Where a part stands against its joint.</summary>
internal struct PuppetJoint
{
    /// <summary>Degrees, counter-clockwise.</summary>
    public float Turn;

    /// <summary>Y up.</summary>
    public Vector2 Move;
    public Vector2 Scale;
    public float Alpha;

    public static PuppetJoint Rest => new() { Scale = Vector2.One, Alpha = 1 };

    public static PuppetJoint Lerp(in PuppetJoint a, in PuppetJoint b, float t) => new()
    {
        Turn = float.Lerp(a.Turn, b.Turn, t),
        Move = Vector2.Lerp(a.Move, b.Move, t),
        Scale = Vector2.Lerp(a.Scale, b.Scale, t),
        Alpha = float.Lerp(a.Alpha, b.Alpha, t),
    };
}

/// <summary>All joints of a character, and its face.</summary>
internal sealed class PuppetPose(int parts)
{
    public PuppetJoint[] Joints { get; } = new PuppetJoint[parts];

    public PuppetJoint Root = PuppetJoint.Rest;

    public float Talk { get; set; }

    public float Blink { get; set; }

    public Vector2 Look { get; set; }

    public void Sample(PuppetAnimation? animation, double time)
    {
        Root = PuppetJoint.Rest;
        Array.Fill(Joints, PuppetJoint.Rest);
        Talk = (float)(animation?.Talk?.At(time).A ?? 0);
        Blink = (float)(animation?.Blink?.At(time).A ?? 0);
        Look = animation?.Look?.At(time).ToVector() ?? Vector2.Zero;
        if (animation is null)
        {
            return;
        }

        foreach (var track in animation.Tracks)
        {
            ref var joint = ref track.Part == PuppetModel.Root ? ref Root : ref Joints[track.Part];
            var value = track.Keys.At(time);
            switch (track.Value)
            {
                case PuppetValue.Turn:
                    joint.Turn += (float)value.A;
                    break;
                case PuppetValue.Move:
                    joint.Move += value.ToVector();
                    break;
                case PuppetValue.Scale:
                    joint.Scale *= value.ToVector();
                    break;
                case PuppetValue.Alpha:
                    joint.Alpha = (float)value.A;
                    break;
            }
        }
    }

    public void CopyFrom(PuppetPose other)
    {
        other.Joints.CopyTo(Joints, 0);
        Root = other.Root;
        (Talk, Blink, Look) = (other.Talk, other.Blink, other.Look);
    }

    public void BlendFrom(PuppetPose from, float done)
    {
        Root = PuppetJoint.Lerp(from.Root, Root, done);
        for (var i = 0; i < Joints.Length; i++)
        {
            Joints[i] = PuppetJoint.Lerp(from.Joints[i], Joints[i], done);
        }

        Talk = float.Lerp(from.Talk, Talk, done);
        Blink = float.Lerp(from.Blink, Blink, done);
        Look = Vector2.Lerp(from.Look, Look, done);
    }
}
