using System.Numerics;

namespace Velmora.Game;

/// <summary>Another player's village, under attack: brings it, sends the strikes and shows what comes of them.</summary>
public sealed partial class AttackView : Behaviour
{
    private GameManager _gameManager = null!;
    private WindowsManager _windowsManager = null!;
    private int _world = -1;
    private int _index = -1;
    private bool _showFromFUE;

    public LocationController? locationController { get; private set; }

    /// <summary>Strikes that are still to be answered.</summary>
    public int AttackCount { get; private set; }

    /// <summary>Won by all strikes so far.</summary>
    public long TotalCoins { get; private set; }

    /// <summary>Won by the last strike.</summary>
    public long CoinsForSecondAttack { get; private set; }

    /// <summary>A tap on a building strikes it: from the call for a strike until one is sent, or the target changes.</summary>
    public bool CanAttack { get; private set; }

    public bool isAttackFinished { get; private set; }

    /// <summary>Belric strikes a second time. Settled when the village is made: his time may end between the two.</summary>
    public bool IsHelped { get; private set; }

    /// <summary>What the player strikes with.</summary>
    public Sprite? CurrentAttackSprite { get; set; }

    public AttackWindow Window => _windowsManager.GetWindow<AttackWindow>();

    public AttackLocation? Location => locationController?.GetCurrentLocationByType<AttackLocation>();

    /// <summary>Nothing to strike: all is finished there, or nothing is built yet.</summary>
    public bool IsSafe => Location is { } location && (location.CheckAllBuildingsComplete() || location.CheckAllBuildingsZeroState());

    private static Account.TEnemy? Enemy => GameManager.account!.lastSpinResult.enemy;

    public void Init(GameManager gm, WindowsManager wm)
    {
        (_gameManager, _windowsManager) = (gm, wm);
        Net.Event.registerOut(Events.SERVER_ACCOUNT_ATTACKRESULT, this, OnRequestAttackResult);
        Net.Event.registerOut(Events.SERVER_ACCOUNT_CHANGEENEMY, this, OnRequestChangeEnemy);
        Net.Event.registerOut(Events.SERVER_LOGIN_SUCCESS, this, LeaveWithoutAnswer);
    }

    public void ShowView()
    {
        _gameManager.hudManager?.HideAll();
        if (GameManager.gameSettings is not null && Enemy is { } enemy)
        {
            LoadLocation(enemy.currentWorldId, enemy.currentLocationId);
        }
    }

    /// <summary>The tutorial has a target of its own.</summary>
    public void ShowBotView()
    {
        const ulong TutorialTarget = 8;
        _showFromFUE = true;
        GameManager.account!.reqChangeAttackEnemyFromDBID(TutorialTarget);
    }

    public void HideView()
    {
        CanAttack = false;
        _answer?.Stop();
        StopAllRoutines();
        _windowsManager.CloseWindow<AttackWindow>();
        (_world, _index) = (-1, -1);
        Tween.Kill(Object);
        Object.LocalPosition = Vector2.Zero;
        Object.LocalScale = Vector2.One;
        DropLocation();
    }

    /// <summary>The window has called for a strike.</summary>
    public void ExpectStrike() => CanAttack = true;

    /// <summary>The player's one chance to strike is taken by whoever asks first.</summary>
    public bool TakeShot()
    {
        if (!CanAttack || Window.changeTargetPopupIsOpen)
        {
            return false;
        }

        CanAttack = false;
        _windowsManager.AttackTransition?.SendPetAway();
        if (AttackCount == 2)
        {
            Window.HideChangeButton();
        }
        else
        {
            Window.ClearTheView();
        }

        _answer?.Stop();
        _answer = After(LongestWait, LeaveWithoutAnswer);
        return true;
    }

    private void LoadLocation(int world, int index)
    {
        (_world, _index) = (world, index);
        DropLocation();
        var resources = Core.Instance.resourceManager;
        var bundle = resources.GetLocationBundleName(world, index);
        if (resources.IsBundleCached(bundle))
        {
            LoadAction();
            return;
        }

        resources.LoadBundleImidiatly(bundle, () =>
        {
            // The player may have another target by now, or have left.
            if ((_world, _index) == (world, index) && locationController is null)
            {
                LoadAction();
            }
        });
    }

    private void DropLocation()
    {
        if (locationController is { } shown)
        {
            locationController = null;
            shown.Object.Destroy();
            Core.Instance.resourceManager.UnloadUnused();
        }
    }

    private void LoadAction()
    {
        locationController = Core.Instance.resourceManager.PrefabsData?.GetLocation(_world, _index, isMyLocation: false);
        if (locationController is null)
        {
            return;
        }

        locationController.Object.SetParent(Object, keepWorldPose: false);
        locationController.Init<AttackLocation>(_gameManager, _windowsManager);
        isAttackFinished = false;
        CanAttack = false;
        IsHelped = GameManager.account!.IsHelperActive(HelperIDs.BELRIC);
        AttackCount = IsHelped ? 2 : 1;
        TotalCoins = CoinsForSecondAttack = 0;
        _windowsManager.AttackTransition?.CheckIfBundleLoaded();
        _windowsManager.transitionAnimation?.CheckIfBundleLoaded();
        _windowsManager.OpenWindow<AttackWindow>(autoOpen: true);
    }

    /// <summary>Every attack brings a target, but only a change of it concerns the open view.</summary>
    private void OnRequestChangeEnemy(Account.TSpinResult result)
    {
        if (!Object.IsActive || _windowsManager.currentState != WindowsManager.States.Attack || result.enemy is not { } enemy)
        {
            return;
        }

        if (!_showFromFUE)
        {
            Messages.Send(MsgName.CLOSE_CHANGE_TARGET_POPUP);
        }

        _showFromFUE = false;
        CanAttack = false;
        if (_answer is { IsRunning: true })
        {
            // Struck before the new target was here: the server keeps the strike for it. The window had made way already.
            _answer.Stop();
            _windowsManager.CloseWindow<AttackWindow>();
        }

        var resources = Core.Instance.resourceManager;
        var isCached = resources.IsBundleCached(resources.GetLocationBundleName(enemy.currentWorldId, enemy.currentLocationId));
        _windowsManager.ShowTransitionAnimationGO();
        _windowsManager.transitionAnimation?.PlayMoveUpAnimation(ShowView, null, isCached);
    }
}
