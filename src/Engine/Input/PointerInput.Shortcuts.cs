/*
 * Turns shortcut keys into presses of objects, told like those of the pointer. Key events wait in
 * the shared queue until Update handles them. A press picks a target and keeps it in _keyPressed;
 * the release tells that same target of the up and, if it can still be touched, the click.
 */
using System.Numerics;

namespace Velmora.Engine;

public sealed partial class PointerInput
{
    /// <summary>Where an object may be touched while something lies over its middle, as parts of its size.</summary>
    private static readonly Vector2[] Spots = [new(0.5f, 0.5f), new(0.02f, 0.02f), new(0.98f, 0.02f), new(0.02f, 0.98f), new(0.98f, 0.98f)];

    private SceneObject? _keyPressed;

    public void Press(ShortcutKey key) => _happenings.Enqueue(new Happening(Kind.ShortcutDown, Shortcut: key));

    public void Release(ShortcutKey key) => _happenings.Enqueue(new Happening(Kind.ShortcutUp, Shortcut: key));

    private void DoPress(ShortcutKey key)
    {
        // Set ahead of the guard, so it is reported even while objects are told nothing.
        WasPressed |= key == ShortcutKey.Main;

        // While a finger is down, it alone presses things.
        if (!Tells || IsDown || _keyPressed is not null)
        {
            return;
        }

        // The main key tries the chosen object, then the pointed one, then a Shortcut; other keys
        // go straight to Find.
        _keyPressed = key == ShortcutKey.Main && Chosen is { } chosen && CanTouch(chosen) ? chosen
            : (key == ShortcutKey.Main ? Pointed() : null) ?? Find(key);
        if (key == ShortcutKey.Main && _keyPressed?.Get<Shortcut>() is { IsNew: true })
        {
            // With no target kept, the release tells nothing either.
            _keyPressed = null;
        }
        else if (_keyPressed is { } target)
        {
            var event_ = At(target, Pixel);
            target.TellAll<IPointerDown>(h => h.OnPointerDown(event_));
        }
        else if (key == ShortcutKey.Main)
        {
            ChooseFirst();
        }
        else
        {
            stage.PassOn(key);
        }
    }

    private void DoReleaseKey()
    {
        var target = _keyPressed;
        // Cleared before the early return, or a target that has gone would block later presses.
        _keyPressed = null;
        if (!IsThere(target))
        {
            return;
        }

        var event_ = At(target!, Pixel);
        target!.TellAll<IPointerUp>(h => h.OnPointerUp(event_));
        // Asked anew, since the up handlers may have closed or covered it.
        if (Tells && CanTouch(target!))
        {
            target!.TellAll<IPointerClick>(h => h.OnPointerClick(event_));
        }
    }

    /// <summary>The topmost object with a key that can be touched.</summary>
    private SceneObject? Find(ShortcutKey key) =>
        stage.Root.GetAllInChildren<Shortcut>(includeInactive: false)
            .Where(s => s.Key == key)
            .OrderBy(s => !s.Yields)
            .LastOrDefault(s => s.IsLive && s.Object.Get<Widget>() is null or { CanAnswer: true } && CanTouch(s.Object))?.Object;

    private bool CanTouch(SceneObject target)
    {
        foreach (var spot in Spots)
        {
            var pixel = PixelOf(target, spot);
            // A pressable child on top takes the hit, so that spot does not count for its parent.
            if (IsOnScreen(pixel) && Pressable(Hit(pixel)) == target)
            {
                return true;
            }
        }

        return false;
    }

    private bool IsOnScreen(Vector2 pixel) =>
        pixel.X >= 0 && pixel.Y >= 0 && pixel.X < stage.ScreenSize.X && pixel.Y < stage.ScreenSize.Y;
}
