using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>Teaches slides, pairs and big tiles: a lesson before the game, and a hint over the tile when the player loses on one.</summary>
public sealed class MusicalizationTut : Component
{
    private const float HintLockedSeconds = 1;

    /// <summary>Covers the screen during a hint and takes the click that ends it.</summary>
    public Node bg = null!;

    /// <summary>The bubble with the instruction.</summary>
    public Node textObj = null!;
    public UiText instructionTxt = null!;

    /// <summary>Says how to go on, once the hint may be closed.</summary>
    public UiGroup gotObj = null!;

    /// <summary>The slide's hand; the pair's group of hand, ring, hand and ring; the big tile's hand.</summary>
    public Node[] tutActions = [];

    private LessonSheet? _sheet;
    private Tween? _moveSlide;
    private Action? _cbAfterClose;
    private bool _okToClose;

    private static GamePlayCore Game => GamePlayCore.Instance;

    public override void OnEnable()
    {
        Keys.Released += OnKeyUp;
        UntilDisabled(() => Keys.Released -= OnKeyUp);
    }

    /// <param name="tut">1 for slides, 2 for pairs, 3 for big tiles.</param>
    public void ShowTut(int tut, Action? cb)
    {
        _cbAfterClose = cb;
        LessonSheet.MarkTaught(tut);
        if (tut == LessonSheet.Slides) GlobalService.Instance.music_tut = 0;
        ShowSheet(tut, lockedSeconds: 0);
    }

    public void ShowOnboardingTut()
    {
        _cbAfterClose = null;
        ShowSheet(LessonSheet.Basics, lockedSeconds: 3);
        Prefs.SetInt("onboarding_tut", 1);
    }

    /// <summary>Shows over the tile that lost the game how it is played.</summary>
    public void ShowActionTut(int tut, Action? cb)
    {
        _cbAfterClose = cb;
        _okToClose = false;
        bg.Active = true;
        instructionTxt.Key = tut switch { LessonSheet.Slides => "1125", LessonSheet.Pairs => "1124", _ => "1126" };
        textObj.PopIn();
        gotObj.Alpha = 0;
        Tween.Call(this, HintLockedSeconds, () =>
        {
            _okToClose = true;
            gotObj.Alpha = 1;
        });
        if (Game.lastDieTile is not { } tile) return;
        if (tut == LessonSheet.BigTiles) Put(tutActions[2], AtLine(Game.LaneX(tile.lane) + Game.tileSizeX / 2 + 1.6f, -5.3f));
        else if (tut == LessonSheet.Pairs) PointAtPair(tile);
        else if (tile is SlideTile slide) Trace(slide);
    }

    [Bindable]
    public void OnCloseClick()
    {
        if (bg.Active ? !_okToClose : !_sheet.Alive() || !_sheet.TryClose()) return;
        _moveSlide?.Kill();
        bg.Active = false;
        foreach (var action in tutActions) action.Active = false;
        _cbAfterClose?.Invoke();
    }

    private static Vector2 AtLine(float x, float offset) => new(x, Game.perfectLine.WorldPosition.Y + Game.tileSizeY / 2 + offset);

    private static void Put(Node node, Vector2 onBoard)
    {
        node.Active = true;
        node.WorldPosition = Game.cam.WorldToScreen(onBoard);
    }

    private void ShowSheet(int lesson, float lockedSeconds)
    {
        _sheet ??= LessonSheet.Build(Node);
        _sheet.Clicked = OnCloseClick;
        _sheet.Show(lesson, lockedSeconds);
    }

    /// <summary>
    /// The player's fingers are on the lane keys when a hint appears. Were it closed as a key goes down, the other key of a pair would
    /// play on alone.
    /// </summary>
    private void OnKeyUp(string key)
    {
        if (bg.Active && LaneKeys.Chosen.Contains(key)) OnCloseClick();
    }

    private void PointAtPair(TileBase tile)
    {
        const float below = -4.65f, ringAbove = 2.25f;
        var parts = tutActions[1].Children;
        tutActions[1].Active = true;
        var other = tile.dual_tile.IfAlive() ?? Game.activeTiles.Find(next => next != tile && next.Node.Y >= tile.Node.Y);
        var otherLane = other?.lane ?? (tile.lane < 2 ? 3 : 0);
        var (first, partner) = tile.noteData.nodeID < AMidiParser.NOTE_MAIN ? (tile.lane, otherLane) : (otherLane, tile.lane);
        // The hand on the left is mirrored, and both lean towards the middle.
        var side = first <= partner ? -1 : 1;
        var firstHand = AtLine(Game.LaneX(first) + side * 0.725f, below);
        var partnerHand = AtLine(Game.LaneX(partner) - side * 0.425f, below);
        Put(parts[2], firstHand);
        Put(parts[3], firstHand + new Vector2(-side * 0.7f, ringAbove));
        Put(parts[0], partnerHand);
        Put(parts[1], partnerHand + new Vector2(side * 0.42f, ringAbove));
        parts[2].Scale = new Vector2(side, 1);
        parts[2].Angle = side * 6.75f;
        parts[0].Scale = new Vector2(-side, 1);
    }

    private void Trace(SlideTile slide)
    {
        if (slide.arrows.Count == 0) return;
        var hand = tutActions[0];
        var from = slide.arrows[0].Node.WorldPosition;
        var to = slide.arrows[slide.GetLastArrowOfFirstSegIdx()].Node.WorldPosition;
        Put(hand, from);
        _moveSlide = new TweenSequence(hand).Interval(0.25f)
            .Append(Tween.Between(null, 0, 1, 1.25f, share => Put(hand, Vector2.Lerp(from, to, share))))
            .Interval(1.25f)
            .OnDone(() => Trace(slide));
    }
}
