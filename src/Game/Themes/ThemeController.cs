using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// The look of one game: what is seen behind the lanes, their lines, the perfect line and the tiles. It lives below the view of
/// the board, from the set-up of a game to its end or to the choice of another theme, and runs by itself on what the message
/// bus tells. Themes of their own derive from it.
/// </summary>
public partial class ThemeController : Component
{
    /// <summary>Stands below a node that is switched off. A theme without tiles of its own borrows those of the theme before it.</summary>
    public TileSet? tileSet;

    /// <summary>The player may choose other tiles for this theme, so the song's title before the start is the short one.</summary>
    public bool canSwitchTileSet = true;

    /// <summary>Parent of the background's pictures.</summary>
    public ScaleToFill? scale;

    /// <summary>Copied to the three borders between the lanes.</summary>
    public Node? verticalLineTemplate;

    /// <summary>The picture of the perfect line, and another one while <see cref="MessageBusType.ChangeVFXFever"/> asks for it.</summary>
    public Node? perfectImg;
    public Node? perfectLineFever;

    /// <summary>The usual perfect line, and the whole area in which a tap is perfect, shown to players in the A/B test.</summary>
    public Node? classicLine;
    public Node? perfectArea;

    /// <summary>Its second state is the look for players who choose their theme before the game.</summary>
    public UiStates? stateEffect;

    /// <summary>Seconds in which a blurred background fades in.</summary>
    public float fadeOutDuration = 1;

    private readonly List<Node> normalLine = [];
    private readonly List<Node> feverLine = [];

    /// <summary>Raised with the view's width when the default theme starts for a player who may choose another one.</summary>
    public static Action<float>? OnSetupThemeComplese { get; set; } = static _ => { };

    /// <summary>Fever swaps the lane lines for lights; otherwise it tints the background.</summary>
    protected bool shouldSwitchLine { get; private set; }

    public TileSet GetTileSet() => tileSet ?? throw new InvalidOperationException($"The theme '{Name}' has no tiles.");

    /// <summary>Blurs the background and then calls back; this theme has no blurred one.</summary>
    public virtual void ShowBlurBG(Action? onDone) => onDone?.Invoke();

    public override void OnCreate()
    {
        this.Listen(MessageBusType.MoodChange, OnMoodChange, Until.Destroyed);
        this.Listen(MessageBusType.ChangeVFXFever, OnChangeFeverLine, Until.Destroyed);
    }

    public override void OnEnable()
    {
        this.Listen(MessageBusType.FeverModeColor, OnFeverModeColor);
        this.Listen(MessageBusType.ActionPhaseBG, OnChangeActionPhase);
        this.Listen(MessageBusType.SyncLineChanged, OnSyncLineChanged);
        var tests = ABTestManager.Instance;
        var hasArea = tests.IsABPerfectLineOptimization || tests.ABPerfectLineOptimization3 >= 0;
        if (classicLine.Alive()) classicLine.Active = !hasArea;
        if (perfectArea.Alive()) perfectArea.Active = hasArea;
        if (hasArea && GlobalService.Instance.IsFixedPerfectLine && GamePlayCore.IsInstanceValid())
            ChangeSyncLineBaseOnTouch.SetPerfectAreaPosition();
    }

    public override void OnStart()
    {
        if (!GamePlayCore.IsInstanceValid()) return;
        var game = GamePlayCore.Instance;
        if (scale.Alive())
        {
            scale.mainCam = game.cam;
            scale.Scale();
        }

        shouldSwitchLine = FeverOption.Current.LightsLanes;
        if (verticalLineTemplate.Alive())
        {
            PlaceLines(verticalLineTemplate, normalLine, game);
            if (shouldSwitchLine)
            {
                var light = Template.Find("GridLight").Build(verticalLineTemplate.Parent);
                PlaceLines(light, feverLine, game);
                light.Destroy();
                feverLine[0].GetInChildren<Particles>(includeInactive: true)?.Rate = Rand.Range(10f, 100f);
            }

            ShowLines(isFever: false);
        }

        MoveToLine(perfectImg, game);
        MoveToLine(perfectLineFever, game);
        if (OnSetupThemeComplese != null && ConfigABThemeSelection.RunSelectionTheme
            && ConfigABThemeSelection.RunOnlySongListAndThemeDefault)
        {
            stateEffect.IfAlive()?.Set(1, animated: false);
            OnSetupThemeComplese(scale.IfAlive()?.sizeViewPort.X ?? 0);
        }

        PrepareBackground();
    }

    /// <summary>The player has earned another star, 1 to 3, or crown, 4 to 6.</summary>
    protected virtual void OnChangeActionPhase(Message message) { }

    /// <summary>White ends the fever.</summary>
    protected virtual void OnFeverModeColor(Message message)
    {
        if (message.data is not Color color) return;
        var isFever = color != Color.White;
        if (!shouldSwitchLine)
        {
            if (bgSprite.Alive()) bgSprite.Color = color;
            return;
        }

        ShowLines(isFever);
    }

    /// <summary>Puts copies of a line between the lanes. The line itself is not shown.</summary>
    private static void PlaceLines(Node line, List<Node> copies, GamePlayCore game)
    {
        line.Active = false;
        for (var border = 1; border < GamePlayCore.MAX_LANE; border++)
        {
            var place = new Vector2(game.left.WorldPosition.X + border * game.tileSizeX, game.cam.Node.WorldPosition.Y);
            copies.Add(line.Copy(line.Parent, copy => copy.WorldPosition = place));
        }
    }

    private void ShowLines(bool isFever)
    {
        foreach (var line in normalLine) line.Active = !isFever;
        foreach (var line in feverLine) line.Active = isFever;
    }

    private static void MoveToLine(Node? picture, GamePlayCore game)
    {
        if (picture.Alive()) picture.WorldPosition = picture.WorldPosition with { Y = game.perfectLine.WorldPosition.Y };
    }

    private void OnSyncLineChanged()
    {
        if (!GamePlayCore.IsInstanceValid() || ConfigManager.Instance.configsFrb is not { perfect_line_move: true } config) return;
        MoveToLine(perfectImg, GamePlayCore.Instance);
        if (config.fever_vfx_on) MoveToLine(perfectLineFever, GamePlayCore.Instance);
    }

    private void OnChangeFeverLine(Message message)
    {
        if (perfectLineFever.Alive() && message.data is 0 or 1) perfectLineFever!.Active = message.data is 1;
    }
}
