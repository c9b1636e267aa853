global using Velmora.Engine;
global using Velmora.GameData;
