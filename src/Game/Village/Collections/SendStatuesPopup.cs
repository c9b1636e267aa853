/*
 * Lets the player tick spare statues and send them to one friend in a single request. SetData has
 * to run before Open: it remembers the friend, makes a row of cards for each unlocked pack with
 * spares and sets how many may be ticked. From then on a click on a SendingCardElement changes
 * selectedCards and avaliableCount here. Send reports the ticked statues, requests the gift and
 * closes. If the friend is removed meanwhile, the popup closes, or does not open at all.
 */
using System.Globalization;

namespace Velmora.Game;

/// <summary>Statues that the player has more than once, to be ticked and sent to a friend.</summary>
public sealed class SendStatuesPopup : Popup, IBotPlayed
{
    private readonly List<SendingCardElement> _cards = [];
    private ulong bdID;
    private int _avCount;

    /// <summary>A pack's name over its statues.</summary>
    [FromTemplate] private Template Divider = null!;

    /// <summary>Room for one pack's statues.</summary>
    [FromTemplate] private Template _row = null!;
    [FromTemplate] private Template template = null!;
    [FromTemplate] private SceneObject root = null!;
    [FromTemplate] private ScrollView _list = null!;
    [FromTemplate] private SceneObject noStatueToSendGroup = null!;
    [FromTemplate] private Text avaliableStatuesCounter = null!;
    [FromTemplate] private Button sendButton = null!;
    [FromTemplate] private Picture buttonImage = null!;

    /// <summary>In the order in which they were ticked.</summary>
    public List<Account.TCollectionStatue> selectedCards { get; } = [];

    /// <summary>How many may still be ticked.</summary>
    public int avaliableCount
    {
        get => _avCount;
        set
        {
            _avCount = value;
            if (value > 0)
            {
                avaliableStatuesCounter.SetKey("UI/SendStatuesPopup.Descriptions", value);
            }
            else
            {
                avaliableStatuesCounter.SetKey("UI/SendStatuesPopup.Max");
            }

            // Worked out from the list and the count together, so selectedCards has to change
            // before the count is set. With an allowance of 1, ticking one statue sets 0 here: the
            // text turns to Max, yet the button stays usable because one is selected.
            sendButton.Interactable = selectedCards.Count > 0 || (value > 0 && _cards.Count > 0);
            buttonImage.Grayscale = !sendButton.Interactable;
        }
    }

    private bool HasFriendLeft => bdID != 0 && !GameManager.account!.inGameFriends.Exists(friend => friend.user_dbID == bdID);

    /// <summary>How many statues a friend may get now.</summary>
    public static int Allowance(Account.TFriend friend) => Math.Max(
        0,
        Math.Min(GameManager.account!.available_statues_count, GameManager.gameSettings!.fl_send_card_amount_per_time - FriendElement.StatuesSent(friend)));

    /// <param name="friend">Gets the statues.</param>
    /// <param name="missing">What that friend does not have.</param>
    public void SetData(ulong friend, List<Account.TCardToSend> missing)
    {
        var account = GameManager.account!;
        bdID = friend;
        Net.Event.registerOut(Events.SERVER_ACCOUNT_DELFRIEND(friend), this, CloseWithoutFriend);
        foreach (var pack in account.collections.Where(pack => pack.is_unlock))
        {
            // A statue with amount 1 is left out, so the player keeps a copy. A card is ticked or
            // not, so one sending takes a single copy even from an amount of 5.
            var statues = pack.cards.FindAll(card => card is { giftable: true, amount: > 1 });
            if (statues.Count > 0)
            {
                AddPack(pack.id, statues, missing);
            }
        }

        noStatueToSendGroup.SetActive(_cards.Count == 0);
        avaliableStatuesCounter.Object.SetActive(_cards.Count > 0);
        // Set after the cards are made, because the setter looks at _cards.Count. With 5
        // available, a limit of 3 and 1 already sent, Allowance gives min(5, 2) = 2; with 4 sent,
        // the -1 is raised to 0.
        avaliableCount = account.inGameFriends.Find(known => known.user_dbID == friend) is { } record
            ? Allowance(record)
            : 0;
    }

    public override void Open()
    {
        // Covers a removal between SetData and Open, when CloseWithoutFriend finds nothing open to
        // close.
        if (HasFriendLeft)
        {
            DestroyPopup();
            return;
        }

        base.Open();
        // The rows were just made, so the layout is rebuilt before the scroll position is set
        // against its size.
        root.Get<Layout>()?.Rebuild();
        _list.NormalizedPosition = System.Numerics.Vector2.One;
    }

    public void Send()
    {
        // Reached while the button is usable with nothing ticked, which is so as long as the
        // allowance is above 0 and there are cards.
        if (selectedCards.Count == 0)
        {
            // Something has to be ticked first.
            _cards.ForEach(card => card.Shake());
            return;
        }

        var account = GameManager.account!;
        selectedCards.ForEach(card => account.analyticsGifts(Account.GiftType.Statue_Send, card.pack_id, card.id));
        account.reqSendGiftStatues(bdID, [.. selectedCards.Select(card => new Account.TCardToSend((byte)card.pack_id, (byte)card.id))]);
        SuccessfullSendData.SayPresents([bdID]);
        Close();
    }

    /// <summary>Gives away one of the first pack, if any may be given.</summary>
    public void BotAction()
    {
        if (_cards.Count > 0)
        {
            // Cards of one pack share their row as parent, which picks out the first pack.
            var first = _cards.FindAll(card => card.Object.Parent == _cards[0].Object.Parent);
            first[Random.Shared.Next(first.Count)].OnClickCard();
            Send();
        }

        // Without cards, or with an allowance of 0, nothing has been sent and the popup is still
        // open.
        if (IsOpen)
        {
            Close();
        }
    }

    private void CloseWithoutFriend()
    {
        if (IsOpen)
        {
            Close();
        }
    }

    private void AddPack(int pack, List<Account.TCollectionStatue> statues, List<Account.TCardToSend> missing)
    {
        Divider.Instantiate(root).GetInChildren<Text>()!.Value = CollectionsData.NameOfPack(pack).ToUpper(CultureInfo.CurrentCulture);
        var row = _row.Instantiate(root);
        foreach (var statue in statues)
        {
            var card = template.Instantiate<SendingCardElement>(row);
            card.Init(statue, this, missing.Contains(new Account.TCardToSend((byte)pack, (byte)statue.id)));
            _cards.Add(card);
        }
    }
}
