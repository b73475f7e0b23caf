using System.Numerics;
using Starlume.Engine;

namespace Starlume;

// Makes room for the banner.
public sealed partial class BannerLayout
{
    /// <summary>The area that gives way; the layout's own node when unset.</summary>
    public Node? rectTransform;

    /// <summary>Further canvases of the screen that are shortened with the area.</summary>
    public List<Node> otherAreas = [];

    /// <summary>The area has a fixed layout, so it is scaled down instead of shortened.</summary>
    public bool keepsShape;

    /// <summary>Without it, a pixel is a unit of the canvas.</summary>
    public Node? canvasRect;

    public float bannerMargin = 1;

    /// <summary>Hidden when the space is laid out, and not shown again.</summary>
    public List<Node> deactiveObjects = [];

    /// <summary>Moved up by the banner, if there is a <see cref="targetCamera"/>.</summary>
    public List<Node> worldGameObjects = [];

    public Camera? targetCamera;

    /// <summary>Follows the canvas's height, as is always done for a new player.</summary>
    public bool firstOpenSonglist;

    private readonly Dictionary<Node, Vector2> _worldPositions = [];
    private float _room;
    private float _canvasHeight;

    /// <summary>Raised after each layout with a banner.</summary>
    public static event Action? OnRefreshUI;

    public static float DPI => DisplayMetricsAndroid.DensityDPI;
    public static float ScreenHeight => DisplayMetricsAndroid.HeightPixels;

    /// <summary>The banner's height on the canvas.</summary>
    public float bannerSizeY { get; private set; } = 150;

    public float bannerSizeYWhite => bannerSizeY;

    /// <summary>The area is shortened now.</summary>
    public bool HasRoom => _room > 0;

    /// <summary>Never more than 1.</summary>
    public float ScreenPixelSizeInCanvas =>
        canvasRect.IfAlive()?.Rect is { Height: > 0 and var height } ? Math.Min(height / ScreenHeight, ScreenHeight / height) : 1;

    private static float HeightDp => ScreenHeight / DisplayMetricsAndroid.Density;

    private UiRect? Area => (rectTransform.IfAlive() ?? Node).Rect;

    /// <summary>In pixels.</summary>
    public static float CalculateBannerHeight() => DisplayMetricsAndroid.Density * (HeightDp > 830 ? 90 : 50);

    /// <summary>In the board's units.</summary>
    public static float CalculateBannerHeightUnit() => HeightDp > 720 ? 2 : 1.5f;

    public override void OnCreate() => UpdateGameObjectMapper();

    public override void OnLateFrame()
    {
        if (!enableBanner || !(firstOpenSonglist || GlobalService.Instance.IsNewUser)) return;
        if (canvasRect.IfAlive()?.Rect is not { } canvas || canvas.Height == _canvasHeight) return;
        _canvasHeight = canvas.Height;
        Refresh();
    }

    public void Refresh()
    {
        if (!isShowingBanner || Area == null) return;
        if (!enableBanner)
        {
            ResetLayout();
            return;
        }

        bannerSizeY = ScreenPixelSizeInCanvas * (bannerMargin + CalculateBannerHeight());
        SetRoom(bannerSizeY);
        rectTransformBannerSL.IfAlive()?.Rect?.Height = bannerSizeY;
        SetActiveObjects(false);
        UpdateGameObjectPosition(bannerSizeY > 0 && targetCamera.Alive() ? CalculateBannerHeightUnit() : 0);
        OnRefreshUI?.Invoke();
        ShowBackfill();
    }

    /// <summary>Gives the area its full height, without the backfill banner, and puts the world's objects back.</summary>
    public void ResetLayout()
    {
        TurnOffBanner();
        ResetUILayout();
        UpdateGameObjectPosition(0);
    }

    public void ResetUILayout() => SetRoom(0);

    public void UpdateGameObjectMapper()
    {
        foreach (var node in worldGameObjects) _worldPositions[node] = node.Position;
    }

    public void UpdateGameObjectPosition(float bannerH)
    {
        foreach (var (node, position) in _worldPositions) node.IfAlive()?.Position = position + new Vector2(0, bannerH);
    }

    public void SetActiveObjects(bool isActive)
    {
        foreach (var node in deactiveObjects) node.IfAlive()?.Active = isActive;
    }

    /// <summary>Moves by the difference, since the area may be a canvas or have a margin of its own.</summary>
    private void SetRoom(float room)
    {
        if (Area is not { } area || room == _room) return;
        var change = new Vector2(0, _room - room);
        _room = room;
        foreach (var other in otherAreas) other.IfAlive()?.Rect?.OffsetMax += change;
        if (keepsShape)
        {
            area.Node.Scale = new Vector2(1 - room / area.Height);
            area.AnchoredPosition += change * area.Pivot.Y;
        }
        else
        {
            area.OffsetMax += change;
        }
    }
}
