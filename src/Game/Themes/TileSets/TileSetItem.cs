using Starlume.Engine;

namespace Starlume;

/// <summary>One entry of the tile-set panel.</summary>
public sealed class TileSetItem : Component
{
    private const float FadeSeconds = 0.5f;

    public UiImage icon = null!;
    public UiImage imgSelected = null!;

    /// <summary>How the set can be had, in the order of <see cref="TypeSelectionThemeV2Data"/>.</summary>
    public UiStates? stateTypeSelectionTheme;
    public Action<TileSetItem>? OnClick;

    public TileSet? tileSet { get; private set; }

    public override void OnCreate()
    {
        imgSelected.Enabled = false;
        Node.GetOrAdd<UiButton>();
    }

    /// <summary>
    /// Places hidden copies of the set's start tiles and lose mark under the parent; the set refers to those from now on.
    /// </summary>
    public void Setup(TileSet? set, Node? parent)
    {
        if (!set.Alive() || !parent.Alive() || !set.tileStart.Alive() || !set.tileLose.Alive()) return;
        tileSet = set;
        set.tileStart = Place(set.tileStart, "_tilestart");
        set.tileLose = Place(set.tileLose, "_tileLose");
        if (set.tileStartCheckPoint.Alive()) set.tileStartCheckPoint = Place(set.tileStartCheckPoint, "_checkPoint");
        icon.Sprite = set.icon;
        SetupV2();

        T Place<T>(T source, string suffix) where T : Component => source.Node.Copy(parent, copy =>
        {
            copy.Name = set.name + suffix;
            copy.Active = false;
        }).Need<T>();
    }

    public void SetupV2()
    {
        if (!stateTypeSelectionTheme.Alive() || !ConfigABThemeSelection.RunSelectionThemeV2) return;
        if (tileSet?.selectionThemeV2Data is { } offer && Enum.IsDefined(offer.type)) stateTypeSelectionTheme.Set((int)offer.type);
    }

    [Bindable]
    public void OnClick_Item()
    {
        LogV2.Log("OnClick_Item: " + Name);
        OnClick?.Invoke(this);
    }

    public void Select()
    {
        imgSelected.Enabled = true;
        Fade(from: 0, to: 1);
    }

    public void UnSelect() => Fade(from: 1, to: 0).OnDone(() => imgSelected.Enabled = false);

    private Tween Fade(float from, float to)
    {
        Tween.Kill(imgSelected);
        imgSelected.Alpha = from;
        return imgSelected.FadeTo(to, FadeSeconds);
    }
}
