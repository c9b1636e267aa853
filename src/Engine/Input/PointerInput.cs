using System.Numerics;

namespace Velmora.Engine;

/// <summary>Placeholder until the first input lands.</summary>
public sealed class PointerInput(Stage stage)
{
    internal void Update() => _ = stage;
}
