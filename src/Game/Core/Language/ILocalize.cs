namespace Velmora.Game;

/// <summary>A behaviour that is told when the player switches the language.</summary>
public interface ILocalize
{
    void OnLanguageSwitch();
}
