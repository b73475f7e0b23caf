using Starlume.Engine;

namespace Starlume;

/// <summary>A background with four lanes, for the preview of the cosmetic shop. It has pictures of its own or shows a theme.</summary>
public sealed class PreviewThemeShop : Component
{
    public ScaleToFill? _scaleToFill;
    public Node? linePrefab;

    /// <summary>The edges of the lanes.</summary>
    public Node leftObj = null!;
    public Node rightObj = null!;

    /// <summary>Where a theme's perfect line goes.</summary>
    public float perfectLineY;

    /// <summary>The tiles of the theme that is shown.</summary>
    public TileSet? tileSet { get; private set; }

    /// <summary>Shows the theme itself, with all that moves in it.</summary>
    public void Show(Template template)
    {
        if (template.Build(Node).Get<ThemeController>() is not { } theme) return;
        _scaleToFill = theme.scale;
        linePrefab = theme.verticalLineTemplate;
        tileSet = theme.tileSet;
        theme.perfectImg.IfAlive()?.Y = perfectLineY;
    }

    public void InitWithCamera(Camera camera)
    {
        if (_scaleToFill.Alive())
        {
            _scaleToFill.mainCam = camera;
            _scaleToFill.SetupDefaultSize();
            _scaleToFill.Scale();
            UGUI_Shop.backgroundScale = _scaleToFill.GetCurrentScale().X;
        }

        if (!linePrefab.Alive()) return;
        for (var border = 1; border < GamePlayCore.MAX_LANE; border++)
        {
            var line = linePrefab.Copy(linePrefab.Parent, static copy => copy.Active = true);
            var x = float.Lerp(leftObj.WorldPosition.X, rightObj.WorldPosition.X, (float)border / GamePlayCore.MAX_LANE);
            line.WorldPosition = line.WorldPosition with { X = x };
        }

        linePrefab.Active = false;
    }
}
