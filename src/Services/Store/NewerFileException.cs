namespace Velmora.Services;

/// <summary>The players' file was written by a later version of the game, and only that one can read it.</summary>
public sealed class NewerFileException() : Exception("The players were last kept by a newer version of the game. Their file was left as it is.");
