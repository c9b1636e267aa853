using System.Numerics;

namespace Velmora.Game;

/// <summary>How somebody stands beside what he says.</summary>
public sealed class FUECharacterParameters
{
    /// <summary>The puppet's name.</summary>
    public string Character { get; set; } = "professor";

    public bool IsMirrored { get; set; }

    public float CharacterScale { get; set; } = 1;

    public Vector2 CharacterPosition { get; set; }

    public Vector2 DialoguePosition { get; set; }

    public Vector2 DialogueSize { get; set; }

    /// <summary>Long lines are written smaller.</summary>
    public float TextMaxSize { get; set; } = 48;

    public Vector2 TipPosition { get; set; }

    public float TipRotation { get; set; }
}
