/*
 * Starts the game several times over the same player folder, to see that downloads are reused,
 * that damaged ones are replaced and that the player remains the same. Downloaded takes a snapshot
 * of files and write times, which the tests compare between runs.
 */
using Velmora.Tests;

namespace Velmora.Game.Tests;

/// <summary>What one run has downloaded serves the next.</summary>
public sealed class SecondStartTests
{
    [Fact]
    public void Nothing_is_downloaded_twice_and_rubbish_is_replaced()
    {
        using var game = GameDriver.Start();
        var player = game.WaitForLogin().Dbid();
        game.Seconds(1);
        var first = Downloaded(game);
        Assert.Contains(first.Keys, file => file.Contains("clientEntityDef"));
        Assert.Contains(first.Keys, file => file.Contains("game_settings_"));

        game.RestartGame().WaitForLogin().Seconds(1);
        // Write times are compared too, so a file fetched again under the same name would show.
        Assert.Equal(first, Downloaded(game));

        foreach (var file in first.Keys)
        {
            File.WriteAllText(file, "rubbish");
        }

        game.RestartGame().WaitForLogin().Seconds(1);
        Assert.Equal(player, game.Dbid());
        Assert.DoesNotContain(first.Keys, file => File.Exists(file) && File.ReadAllText(file) == "rubbish");
    }

    [Theory]
    [InlineData("preferences.json")]
    [InlineData("local/SettingsData.json")]
    public void One_broken_file_does_not_cost_the_player(string file)
    {
        using var game = GameDriver.Start();
        var player = game.WaitForLogin().Dbid();

        // The game is stopped first, so that it reads the rubbish when it starts.
        game.KillGame();
        File.WriteAllText(Path.Combine(game.PlayerFolder, file), "rubbish");
        game.StartGame();

        Assert.Equal(player, game.WaitForLogin().Dbid());
    }

    /// <summary>
    /// Leaves out JSON files without an underscore in their name, such as preferences.json, and
    /// whatever lies directly in a folder named reports or tembric.
    /// </summary>
    private static SortedDictionary<string, DateTime> Downloaded(GameDriver game) => new(Directory
        .EnumerateFiles(game.PlayerFolder, "*", SearchOption.AllDirectories)
        .Where(file => (!file.EndsWith(".json", StringComparison.Ordinal) || Path.GetFileName(file).Contains('_'))
            && Path.GetFileName(Path.GetDirectoryName(file)) is not ("reports" or "tembric"))
        .ToDictionary(file => file, File.GetLastWriteTimeUtc));
}
