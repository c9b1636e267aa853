/*
 * Checks what LocalStorage keeps across restarts and how it copes with files that are cut off,
 * unreadable or from an older build, along with the scrambling that CryptUtils does. Most tests
 * change the storage or its file, call Restart and compare. Storage then belongs to a new Core
 * that has read the files again, so values to compare with must be taken beforehand.
 */
using Velmora.GameData;

namespace Velmora.Game.Tests;

public sealed class LocalFileTests : IDisposable
{
    private readonly App _app = new();

    private string Settings => Path.Combine(_app.Environment, "SettingsData.json");

    /// <summary>
    /// Looked up at each use, because Restart replaces Core and its storage.
    /// </summary>
    private LocalStorage Storage => _app.Core.localStorage!;

    public void Dispose() => _app.Dispose();

    [Fact]
    public void The_player_survives_an_end_in_the_middle_of_a_write()
    {
        var id = Storage.UIDForLogin;
        Storage.isMusicOn = false;
        Storage.SaveAll();
        // Forty bytes of a good file under the name with .new look like a write that was broken
        // off. The complete file beside it has to win. The range throws if the file is shorter
        // than that.
        File.WriteAllBytes(Settings + ".new", File.ReadAllBytes(Settings)[..40]);

        _app.Restart();

        Assert.Equal(id, Storage.UIDForLogin);
        Assert.False(Storage.isMusicOn);
    }

    /// <summary>
    /// Empty, no JSON, JSON that breaks off, and valid JSON with null where a list belongs.
    /// </summary>
    [Theory]
    [InlineData("")]
    [InlineData("rubbish")]
    [InlineData("""{"UIDForLogin":"half a fi""")]
    [InlineData("""{"spinSlotResults":null}""")]
    public void An_unreadable_file_is_kept_beside_the_defaults(string content)
    {
        var id = Storage.UIDForLogin;
        File.WriteAllText(Settings, content);

        _app.Restart();

        Assert.NotEqual(id, Storage.UIDForLogin);
        Assert.Equal(content, File.ReadAllText(Settings + ".broken"));
        // The new id must survive another restart although the test never calls SaveAll, so it has
        // to be on disk already.
        var made = Storage.UIDForLogin;
        _app.Restart();
        Assert.Equal(made, Storage.UIDForLogin);
    }

    /// <summary>
    /// The last player was qx 7, not registered. The same id with a registration is no switch; id 8
    /// is one, and so is id 7 when the last login was of type di.
    /// </summary>
    [Theory]
    [InlineData(AuthorizeType.qx, 7, true, false)]
    [InlineData(AuthorizeType.qx, 8, true, true)]
    [InlineData(AuthorizeType.di, 7, false, true)]
    public void A_guest_who_registers_stays_the_same_player(AuthorizeType last, long id, bool isRegistered, bool isSwitch)
    {
        (Storage.lastAuthorizeType, Storage.lastQXID, Storage.lastQXReg) = (last, 7, false);
        Assert.Equal(isSwitch, Storage.IsSwitchTo(new VuvoVivovaRIR.Account(new() { id = id, isRegistered = isRegistered })));
    }

    [Fact]
    public void A_plain_file_of_an_older_build_moves_into_its_environment()
    {
        // Lies in the root of the data folder, not in that of the environment, and is readable
        // JSON. Its key lastAytorizeType is spelled this way and must still be understood.
        File.WriteAllText(Path.Combine(_app.Folder, "SettingsData.json"), """{"UIDForLogin":"me","cheatEnvironment":3,"lastAytorizeType":0}""");

        _app.Restart();

        // The id and the login type come over, while cheatEnvironment does not keep its 3 and
        // reads -1.
        Assert.Equal(("me", -1, AuthorizeType.di), (Storage.UIDForLogin, Storage.cheatEnvironment, Storage.lastAuthorizeType));
        Assert.False(File.Exists(Path.Combine(_app.Folder, "SettingsData.json")));
        // The moved file no longer starts with a brace, so it was not just copied as plain text.
        Assert.NotEqual((byte)'{', File.ReadAllBytes(Settings)[0]);
    }

    [Fact]
    public void Each_player_keeps_their_own_file()
    {
        Storage.SetUser(1);
        // Held on to, because SetUser(2) puts another object in Storage.user. It is then saved by
        // itself, after the second player is already active, and must not write into that player's
        // file.
        var first = Storage.user!;
        first.lastSpinsValue = 11;
        Storage.SetUser(2);
        Storage.user!.lastSpinsValue = 22;
        first.SaveAll();
        Storage.SaveAll();

        _app.Restart();

        Storage.SetUser(1);
        Assert.Equal((1, 11), (Storage.user!.ID, Storage.user.lastSpinsValue));
        Storage.SetUser(2);
        Assert.Equal((2, 22), (Storage.user.ID, Storage.user.lastSpinsValue));
    }

    [Fact]
    public void Only_the_latest_spin_results_stay()
    {
        // 50 coins and then 100 spins make 150 entries. Saving cuts them to the last 100, so no
        // coin is left.
        Storage.spinSlotResults.AddRange(Enumerable.Repeat(ESlot.coin, 50));
        Storage.spinSlotResults.AddRange(Enumerable.Repeat(ESlot.spin, 100));

        Storage.SaveAll();

        Assert.Equal(100, Storage.spinSlotResults.Count);
        Assert.DoesNotContain(ESlot.coin, Storage.spinSlotResults);
    }

    [Fact]
    public void Scrambling_is_undone_and_never_looks_plain()
    {
        // Goes through the first bytes 0 to 254, so texts that do not begin like JSON are covered
        // too; the loop stops before 255.
        for (var first = 0; first < 0xFF; first++)
        {
            byte[] text = [(byte)first, .. "{\"Скрэмбл\":1}"u8];
            // Encode gets a copy, so the comparisons below hold even if it changes the array it is
            // given.
            var scrambled = CryptUtils.Encode([.. text]);

            Assert.False(CryptUtils.IsPlain(scrambled));
            Assert.NotEqual(text, scrambled);
            Assert.Equal(text, CryptUtils.Decode(scrambled));
        }
    }
}
