namespace Velmora.Game;

/// <summary>Fields that a piece of logic may be written with, although nothing asks for them.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class UnreadAttribute(params string[] names) : Attribute
{
    public string[] Names => names;
}
