/*
 * Checks that calls kept through Device.Keep end up as JSON lines in the reports folder, in order
 * and complete once the stage is disposed, and that a caller gets through even when that folder
 * can't be made.
 */
namespace Velmora.Engine.Tests.Device;

public sealed class CallFileTests
{
    [Fact]
    public void Every_call_is_there_in_order_when_the_device_closes()
    {
        const int Calls = 5000;
        var folder = Directory.CreateTempSubdirectory("velmora-calls-").FullName;
        using (var stage = new Stage())
        {
            stage.Device.DataFolder = folder;
            var told = stage.Device.Native("Back.Office");
            stage.Device.Keep("Office", told, "tell");
            for (var i = 0; i < Calls; i++)
            {
                told.CallStatic("tell", i, "a \"word\"", null, 4.99);
                // Only "tell" is kept, so these calls must leave no line: 5000 are expected, not
                // 10000.
                told.CallStatic("setToken", "a secret");
            }
        }

        var lines = File.ReadAllLines(Path.Combine(folder, "reports", "Office.jsonl"));
        // The first 23 characters of a line are not compared.
        Assert.Equal(Enumerable.Range(0, Calls).Select(i => $"\"tell\",\"{i}\",\"a \\u0022word\\u0022\",null,4.99]"), lines.Select(line => line[23..]));
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void A_folder_that_cannot_be_written_holds_nobody_up()
    {
        using var stage = new Stage();
        // A file takes the name that the folder needs.
        File.WriteAllText(Path.Combine(stage.Device.DataFolder, "reports"), "in the way");
        var told = stage.Device.Native("Back.Office");
        stage.Device.Keep("Office", told, "tell");
        for (var i = 0; i < 20_000; i++)
        {
            told.CallStatic("tell", i);
        }
    }
}
