/*
 * Runs GameUIManager's popup queue on a bare stage, with templates and a start popup table that
 * Pack writes into a zip in memory. Tests ask for popups, end them through Destroy or Close, and
 * read the open ones from the object tree. The queue moves on when messages are processed and the
 * stage steps, so a test that calls Close does both before it looks. The last tests read the start
 * popup table and its launch condition.
 */
using System.IO.Compression;
using Velmora.Engine;

namespace Velmora.Game.Tests;

/// <summary>One popup at a time, in the order in which they were asked for.</summary>
public sealed class PopupQueueTests : IDisposable
{
    private readonly Stage _stage = new();
    private readonly GameUIManager _popups;

    public PopupQueueTests()
    {
        // Present, but not starting up.
        GameProgram.Start(_stage, new GameOptions()).Enabled = false;
        // The templates in Pack name PlainPopup as an element, so its type has to be registered
        // before they are built.
        BehaviourTypes.AddFrom(typeof(PlainPopup).Assembly);
        _stage.Assets.Add(Pack());
        _popups = new SceneObject(_stage, "Popups").Add<GameUIManager>();
    }

    /// <summary>
    /// Names come in the order of the object tree, not in the order of opening: InboxPopup is
    /// listed before a LanguagePopup that opened earlier.
    /// </summary>
    private string Open => string.Join(' ', _popups.Object.GetAllInChildren<Popup>().Where(popup => popup.IsOpen).Select(popup => popup.Object.Name));

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void The_next_popup_opens_when_the_one_before_is_destroyed()
    {
        _popups.OpenPopup(GameUIEnum.SettingsPopup, autoOpen: false);
        _popups.OpenPopup(GameUIEnum.InboxPopup, autoOpen: true);
        Assert.Equal("SettingsPopup", Open);
        _popups.OpenPopup(GameUIEnum.LanguagePopup, autoOpen: false);
        // LanguagePopup passes the waiting InboxPopup because its template sets isCanBeAbove.
        Assert.Equal("SettingsPopup LanguagePopup", Open);
        Destroy(GameUIEnum.SettingsPopup);
        // The popup lying above does not hold up the queue: InboxPopup gets its turn while
        // LanguagePopup is still open.
        Assert.Equal("InboxPopup LanguagePopup", Open);
        _popups.OpenPopup(GameUIEnum.SettingsPopup, autoOpen: false);
        Destroy(GameUIEnum.InboxPopup);
        _popups.Object.GetAllInChildren<Popup>().Single(popup => popup.Object.Name == "LanguagePopup").Close();
        // Close, unlike the Destroy helper, brings no frame with it, so messages and stage are
        // moved on by hand.
        Messages.process();
        _stage.Step();
        Assert.Equal("SettingsPopup", Open);
        Destroy(GameUIEnum.SettingsPopup);
        Assert.False(_popups.IsPopupOpened());
    }

    /// <summary>Two rewards are two popups; a button pressed twice is one.</summary>
    [Fact]
    public void What_has_other_data_to_show_has_its_own_turn()
    {
        Ask(GameUIEnum.SettingsPopup, 1);
        Ask(GameUIEnum.SettingsPopup, 2);
        // Number is a record and compares by value, so this repeats the first request and is
        // dropped. Were it queued, SettingsPopup 1 would turn up again between SettingsPopup 2 and
        // InboxPopup 1.
        Ask(GameUIEnum.SettingsPopup, 1);
        Ask(GameUIEnum.InboxPopup, 1);
        Assert.Equal("SettingsPopup 1", Shown());

        // One that asks for its follower while it closes is not in the way of it, nor does the follower overtake.
        _popups.Object.GetInChildren<PlainPopup>()!.Close();
        // The popup with the same data is already closing, so this request counts as new and goes
        // to the end, behind SettingsPopup 2 and InboxPopup 1.
        Ask(GameUIEnum.SettingsPopup, 1);
        Messages.process();
        Assert.Equal("SettingsPopup 2", Shown());
        Destroy(GameUIEnum.SettingsPopup);
        Assert.Equal("InboxPopup 1", Shown());
        Destroy(GameUIEnum.InboxPopup);
        Assert.Equal("SettingsPopup 1", Shown());
        Destroy(GameUIEnum.SettingsPopup);
        Assert.False(_popups.IsPopupOpened());

        // Those that may lie above others do not lie above their own kind.
        Ask(GameUIEnum.SettingsPopup, 1);
        Ask(GameUIEnum.LanguagePopup, 1);
        Ask(GameUIEnum.LanguagePopup, 2);
        Assert.Equal("SettingsPopup 1 LanguagePopup 1", Shown());
        Destroy(GameUIEnum.LanguagePopup);
        Assert.Equal("SettingsPopup 1 LanguagePopup 2", Shown());

        void Ask(GameUIEnum type, int number) => _popups.OpenPopupWithParameters(type, new PlainPopup.Number(number), autoOpen: true);

        string Shown() => string.Join(' ', _popups.Object.GetAllInChildren<PlainPopup>().Where(popup => popup.IsOpen).Select(popup => $"{popup.Object.Name} {popup.Data}"));
    }

    [Fact]
    public void What_nobody_has_opened_goes_with_its_borrower()
    {
        using var lesson = new Lifetime();
        _popups.Lend(GameUIEnum.SettingsPopup, lesson);
        _popups.Lend(GameUIEnum.InboxPopup, lesson)!.Open();
        // Ending the lifetime takes back the SettingsPopup that was lent but not opened; the
        // opened InboxPopup outlives its borrower and has to be destroyed separately.
        lesson.Dispose();
        Messages.process();
        _stage.Step();
        Assert.Equal("InboxPopup", Open);
        Destroy(GameUIEnum.InboxPopup);
        Assert.False(_popups.IsPopupOpened());
    }

    [Fact]
    public void A_popup_that_was_only_handed_out_keeps_its_place_until_it_is_destroyed()
    {
        _popups.GetPopup(GameUIEnum.SettingsPopup);
        // IsPopupOpened is true for a popup that merely holds the place, although none is visibly
        // open.
        Assert.True(_popups.IsPopupOpened());
        Assert.Equal("", Open);
        Destroy(GameUIEnum.SettingsPopup);
        Assert.False(_popups.IsPopupOpened());
    }

    [Fact]
    public void A_popup_without_a_template_blocks_nothing()
    {
        // Pack writes no template for this name, and the failed request must not leave a place
        // taken, or later popups would wait for it.
        _popups.OpenPopup(GameUIEnum.FreeCoinsPopup, autoOpen: false);
        Assert.False(_popups.IsPopupOpened());
    }

    [Fact]
    public void Start_popups_are_read_with_their_conditions()
    {
        // Comes from tables/Popups.json in Pack, in file order at first. Sort then puts priority 1
        // before priority 2, which turns the two entries round.
        var list = Core.Instance.resourceManager.StartPopupsData!;
        Assert.Equal([PopupType.SupportGift, PopupType.Inbox], list.popups.Select(entry => entry.type));
        Assert.Equal(ComparerType.GreaterEqual, Assert.IsType<LaunchCounter>(list.popups[0].conditions[0]).comparerType);
        Assert.IsType<StartByURL>(list.popups[0].conditions[1]);
        list.Sort();
        Assert.Equal([PopupType.Inbox, PopupType.SupportGift], list.popups.Select(entry => entry.type));
    }

    /// <summary>
    /// The rows agree with a launch count of 0, which stands to the left of the comparison: 0 &gt;=
    /// 1 fails and 0 &lt; 1 holds. A comparer outside the enum, such as 9, counts as fulfilled.
    /// </summary>
    [Theory]
    [InlineData(ComparerType.Equal, 0, true)]
    [InlineData(ComparerType.GreaterEqual, 1, false)]
    [InlineData(ComparerType.LessEqual, 0, true)]
    [InlineData(ComparerType.Greater, 0, false)]
    [InlineData(ComparerType.Less, 1, true)]
    [InlineData(ComparerType.NotEqual, 0, false)]
    [InlineData((ComparerType)9, 5, true)]
    public void Launches_are_compared_with_the_number_given(ComparerType comparer, int count, bool expected) =>
        Assert.Equal(expected, new LaunchCounter { comparerType = comparer, launchCounter = count }.IsReady());

    private static AssetPack Pack()
    {
        var file = new MemoryStream();
        // The archive writes its directory when it is disposed, so this block has to end before
        // the stream is read; leaveOpen keeps the stream usable after that.
        using (var zip = new ZipArchive(file, ZipArchiveMode.Create, leaveOpen: true))
        {
            Write("manifest.json", """{"name":"test","quality":"hd","scale":1}""");
            Write("templates/GameUIPrefabs/SettingsPopup.xml", """<object name="SettingsPopup"><PlainPopup/></object>""");
            Write("templates/GameUIPrefabs/InboxPopup.xml", """<object name="InboxPopup"><PlainPopup/></object>""");
            Write("templates/GameUIPrefabs/LanguagePopup.xml", """<object name="LanguagePopup"><PlainPopup isCanBeAbove="true"/></object>""");
            Write("tables/Popups.json", """
                {"popups":[
                    {"type":"SupportGift","priority":2,"conditions":[{"is":"LaunchCounter","launchCounter":3,"comparerType":"GreaterEqual"},{"is":"StartByURL"}]},
                    {"type":"Inbox","priority":1}]}
                """);

            void Write(string name, string text)
            {
                // An archive being created allows one open entry at a time, so the writer must be
                // closed before the next Write.
                using var writer = new StreamWriter(zip.CreateEntry(name).Open());
                writer.Write(text);
            }
        }

        // Writing left the position at the end, where a reader would find nothing.
        file.Position = 0;
        return new AssetPack("test", file);
    }

    /// <summary>
    /// Adds a frame to the destruction, so that the next in the queue is open when the caller
    /// looks.
    /// </summary>
    private void Destroy(GameUIEnum type)
    {
        _popups.DestroyPopup(type);
        _stage.Step();
    }
}
