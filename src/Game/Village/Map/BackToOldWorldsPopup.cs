/*
 * Keeps the destination from SetData until Close and sends the travel request for it. SetData has
 * to come before Open, which fills in the name and picture and gives the video button its
 * callback. Both ways of agreeing end in TravelAction, which does nothing once the destination is
 * cleared.
 */
using System.Globalization;

namespace Velmora.Game;

/// <summary>Asks before the player travels back to a location that is not finished; a video may be asked for it.</summary>
public sealed class BackToOldWorldsPopup : Popup
{
    private BackToOldWorldsData? _target;

    [FromTemplate] public Text locationNameText { get; set; } = null!;

    [FromTemplate] public Picture locationImage { get; set; } = null!;

    [FromTemplate] public ADSButton _adsButton { get; set; } = null!;

    public override void SetData(IPopupData? data)
    {
        base.SetData(data);
        _target = data as BackToOldWorldsData;
    }

    public override void Open()
    {
        // Data of another type also leaves the target null; the popup is then destroyed before
        // base.Open runs.
        if (_target is not { } target)
        {
            DestroyPopup();
            return;
        }

        locationNameText.Value = MapPictures.IslandName(target.worldId, target.id).ToUpper(CultureInfo.CurrentCulture);
        locationImage.Sprite = MapPictures.Island(target.worldId, target.id);
        _adsButton.Init(OnTravelForFree);
        base.Open();
    }

    public override void Close()
    {
        _target = null;
        base.Close();
    }

    /// <summary>Travels, after a video when there is one to offer.</summary>
    public void OnTravelOn()
    {
        // A visible button means a video is on offer, and the travel then waits for
        // OnTravelForFree.
        if (_adsButton.GetGroup().Alpha > 0)
        {
            _adsButton.ClickOnButton();
        }
        else
        {
            TravelAction();
        }
    }

    public void OnTravelForFree(TReward? reward) => TravelAction();

    private void TravelAction()
    {
        if (_target is { } target)
        {
            GameManager.account!.reqChangeViewWorld(target.worldId, target.id);
            target.OnSucces(target.id);
            // Comes last because it clears the target.
            Close();
        }
    }
}
