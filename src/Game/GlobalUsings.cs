global using Velmora.Engine;

// The account overlay's classes have a namespace of their own: several share their names with the game's.
global using Velmora.Game.VuvoVivovaRIR;
global using Velmora.GameData;
