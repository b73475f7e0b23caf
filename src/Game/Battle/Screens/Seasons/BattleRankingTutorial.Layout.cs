using System.Collections;
using System.Numerics;
using Starlume.Engine;

namespace Starlume;

// Where the copies, the hand and the texts stand.
public sealed partial class BattleRankingTutorial
{
    private const double SettleSeconds = 0.2;
    private const float GrowSeconds = 0.2f;
    private const float BounceHeight = 20;
    private const float BounceSeconds = 0.35f;
    private const float Gap = 24;

    private Node AddCopy(Node control)
    {
        var copy = control.Copy(parent);
        var rect = copy.MakeRect();
        rect.AnchorMin = rect.AnchorMax = rect.Pivot = new Vector2(0.5f);
        copy.Scale = Vector2.Zero;
        copy.Active = true;
        _copies.Add((copy, control));
        return copy;
    }

    /// <summary>The page may still be sliding in when the tutorial opens.</summary>
    private IEnumerator RecalculatePosition()
    {
        yield return Wait.RealSeconds(SettleSeconds);
        foreach (var (copy, control) in _copies)
        {
            if (!copy.Alive() || !control.Alive()) continue;
            copy.Rect!.SizeDelta = control.Rect!.Size;
            copy.Position = parent.ToLocal(control.ScreenBounds().Center);
            copy.ScaleTo(1, GrowSeconds).RealTime();
        }

        PlaceTexts();
        yield return Wait.RealSeconds(GrowSeconds);
        // Signed in, the second step points at the button for the next battle; otherwise at the first control, or its login.
        var pointed = step == 1 && IsSignedIn && _copies.Count > 1 ? _copies[^1].Copy : fbLoginBtn.IfAlive()?.Node ?? _copies[0].Copy;
        PointAt(pointed);
    }

    /// <summary>The headline stands on the free side of the first control, and the hand's text on the other.</summary>
    private void PlaceTexts()
    {
        var bounds = _copies.Select(entry => entry.Control.ScreenBounds()).ToList();
        var (top, bottom) = (bounds.Max(control => control.Max.Y), bounds.Min(control => control.Min.Y));
        if (step == 0)
        {
            Place(intro, top, bottom);
            return;
        }

        above.Active = below.Active = true;
        var row = bounds[0];
        PlaceAt(above, row.Max.Y + Gap, isAbove: true);
        PlaceAt(below, row.Min.Y - Gap, isAbove: false);
    }

    private void Place(Node text, float top, float bottom)
    {
        var isAbove = Screen.Height - top > bottom;
        PlaceAt(text, isAbove ? top + Gap : bottom - Gap, isAbove);
    }

    private void PlaceAt(Node text, float edge, bool isAbove)
    {
        text.Rect!.Pivot = new(0.5f, isAbove ? 0 : 1);
        text.Position = text.Parent!.ToLocal(new Vector2(Screen.Width / 2, edge));
    }

    private void PointAt(Node target)
    {
        handObj.SetParent(target);
        handObj.Active = true;
        handObj.Scale = Vector2.One;
        Tween.Kill(handObj);
        // Beside the middle, where the control's label is.
        var place = new Vector2(target.Rect!.Width * 0.3f, 10);
        handObj.Rect!.AnchoredPosition = place;
        handObj.SlideTo(place with { Y = place.Y + BounceHeight }, BounceSeconds).Ease(Ease.OutQuad).Loop(-1, yoyo: true).RealTime();
    }

    private void DestroyPrefabData()
    {
        Tween.Kill(handObj);
        handObj.SetParent(parent);
        handObj.Active = false;
        foreach (var (copy, _) in _copies) copy.Destroy();
        _copies.Clear();
        fbLoginBtn = null;
    }
}
