/*
 * Shows the song and its record before a game starts, and handles the choice of boosters.
 * InitBoostUI picks one of four layouts and fills the toggles; a change of a toggle goes through
 * Choose, which selects the booster, explains it and renews the names for the analytics, and then
 * the handler applies its effect. The selection is kept in the BoosterToggle components. Nothing
 * is taken from the inventory until OnGameFirstStart runs UseBoost, and the panel then fades out.
 */
using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// The panel over a board that waits for its start: the song, the player's record of it, and the boosters that can be chosen for
/// this game. They are spent when the game begins.
/// </summary>
public sealed class UIBoost : Component
{
    /// <summary>
    /// Holds 1 once the boosters have been shown, which keeps them on the panel after the inventory
    /// runs empty.
    /// </summary>
    private const string EverShownKey = "BoosterUsed";
    private const string FreeForVip = "1225";
    private const float TipSeconds = 0.2f;
    private const float TipStaysSeconds = 3;

    // The panel's visual states
    private const int Boosters = 0, BoostersAndMultiplier = 1, SongOnly = 2, MultiplierOnly = 3;

    /// <summary>What is seen.</summary>
    public UiGroup panel = null!;
    public UiStates visualState = null!;

    public BoosterToggle buttonMultiplier = null!;
    public BoosterToggle buttonShield = null!;
    public BoosterToggle buttonCheckpoint = null!;
    public UiText textMultiplier = null!;

    public MoveTextBox textSongName = null!;
    public MoveTextBox textArtist = null!;
    public UiText textHighscore = null!;

    // Three of each. The grey ones are the children of one node.
    public Node[] stars = [];
    public Node[] crowns = [];
    public Node grayStars = null!;
    public Node grayCrowns = null!;

    /// <summary>Rows that the panel leaves out where it has no room for them, the least needed first.</summary>
    public Node[] spareRows = [];

    /// <summary>
    /// Rows that EndAbove itself has hidden. Those already hidden by others are not listed, so they
    /// are not shown by mistake later.
    /// </summary>
    private readonly List<Node> _leftOut = [];
    /// <summary>
    /// The tooltip opened last. It stays set after that one has closed by itself.
    /// </summary>
    private Node? _openingToolTip;

    public bool isMultiplierSelected => buttonMultiplier.IsSelected;
    public bool isShieldSelected => buttonShield.IsSelected;
    public bool isCheckpointSelected => buttonCheckpoint.IsSelected;

    private static GamePlayCore Game => GamePlayCore.Instance;
    private static PlayerDataService Player => PlayerDataService.Instance;
    private static ItemInventory Inventory => Player.GetPlayerData().Inventory;

    public override void OnCreate()
    {
        if (!GlobalService.Instance.isSkipCheckPointOnboarding)
        {
            Listen(buttonMultiplier.toggle.Changed, ButtonMultiplier_OnClick, Until.Destroyed);
            Listen(buttonShield.toggle.Changed, ButtonShield_OnClick, Until.Destroyed);
            Listen(buttonCheckpoint.toggle.Changed, ButtonCheckpoint_OnClick, Until.Destroyed);
        }

        // Kept in a local so that the handlers are removed from the same game they were added to,
        // even if Instance has changed by then.
        var game = Game;
        game.OnGameFirstStart += UseBoost;
        game.OnGameFirstStart += Hide;
        // Only hides the panel; this path does not spend the chosen boosters.
        game.OnSkipToCheckpoint += Hide;
        UntilDestroyed(() =>
        {
            game.OnGameFirstStart -= UseBoost;
            game.OnGameFirstStart -= Hide;
            game.OnSkipToCheckpoint -= Hide;
        });
    }

    public void InitBoostUI()
    {
        // Cleared before the early returns, so a game without boosters does not report those of
        // the last one.
        GlobalService.Instance.boosterUsed = "";
        var isInLessons = !Player.isTutorialDone && ConfigManager.Instance.configsFrb.TutorialFlow is { phases: true };
        panel.Node.Active = ABTestManager.Instance.ABTestNextEvolution.isUsingBooster && !isInLessons;
        if (!panel.Node.Active) return;
        if (GlobalService.Instance.CurrentSongPlay is { } song) ShowSong(song);
        // Nothing that a booster helps with is kept of a trial or of a tutorial that is played again.
        if (ABTestManager.Instance.IsInKidMode || Player.IsInForceTutorial()
            || GlobalService.Instance.PlayMode == GAME_PLAY_MODE.TRIALTHEMES)
        {
            visualState.Set(SongOnly, animated: false);
            return;
        }

        var inventory = Inventory;
        // Show also deselects the booster, and does so without a notification, so none of the
        // click handlers runs here.
        buttonMultiplier.Show(inventory.boostMultiplier, inventory.infMultiplier);
        buttonShield.Show(inventory.boostShield, inventory.infShield);
        // Without checkpoint data the picture is grey, but the toggle can still be used, and a tap
        // then explains why the booster is of no use.
        buttonCheckpoint.Show(inventory.boostCheckpoint, inventory.infCheckpoint, GamePlaySceneController.IsShowCheckPointHaveData);
        textMultiplier.Text = "x" + MultiplierSystem.Instance.CurrentMultiplier;
        // A player who has finished the tutorial and owns a booster sees them for the first time
        // here. From then on the stored key is enough, even with nothing left.
        var hasBoosters = (!inventory.IsEmpty && Player.isTutorialDone) || Prefs.GetInt(EverShownKey) == 1;
        if (hasBoosters) Prefs.SetInt(EverShownKey, 1);
        var hasMultiplier = MultiplierSystem.Instance.IsUsingMultiplier;
        // Boosters and multiplier are decided apart, which gives four layouts: with boosters but
        // no multiplier it is 0, with both 1, with neither 2, with the multiplier alone 3.
        visualState.Set(hasBoosters ? hasMultiplier ? BoostersAndMultiplier : Boosters : hasMultiplier ? MultiplierOnly : SongOnly,
            animated: false);
    }

    /// <summary>Shortens the panel until it ends above a height on the screen.</summary>
    public void EndAbove(float height)
    {
        // Rows left out by an earlier call come back first, so the panel is measured at full
        // length and can grow again when there is more room.
        foreach (var row in _leftOut) row.Active = true;
        _leftOut.Clear();
        foreach (var row in spareRows)
        {
            // Hiding a row changes the height only after a new layout, so it is forced before each
            // measurement. If the panel ends at 60, the limit is 100 and each hidden row lifts the
            // end by 25, it passes 85 and stops at 110 with two rows hidden.
            Layout.Now(panel.Node);
            if (panel.Node.WorldPosition.Y + panel.Node.Rect!.Min.Y >= height) return;
            if (!row.Active) continue;
            row.Active = false;
            _leftOut.Add(row);
        }
    }

    public void ButtonMultiplier_OnClick(bool isOn)
    {
        if (!Choose(buttonMultiplier, isOn, "1146")) return;
        // Set before the text is made, because the total shown there is read back from the
        // multiplier system.
        MultiplierSystem.Instance.BoostedMultiplier = isOn ? 1 : 0;
        textMultiplier.Text = "x" + MultiplierSystem.Instance.TotalMultiplier;
    }

    public void ButtonShield_OnClick(bool isOn)
    {
        // Choose stands first so that the toggle and its tooltip respond even when the board has
        // no shield.
        if (!Choose(buttonShield, isOn, "1144") || !Game.shield.Alive()) return;
        Game.shield.BoostedShields = isOn ? ConfigManager.Instance.configsFrb.maxContinuePerGame : 0;
        Game.shield.Setup();
    }

    public void ButtonCheckpoint_OnClick(bool isOn)
    {
        // Members skip this branch, so they are told that the booster is free rather than that
        // there is no checkpoint.
        if (!Player.GetVipPass() && !GamePlaySceneController.IsShowCheckPointHaveData)
        {
            buttonCheckpoint.Select(false);
            ShowToolTip(buttonCheckpoint.toolTip, Localization.Get("1140"));
        }
        else if (Choose(buttonCheckpoint, isOn, "1143"))
        {
            SceneTree.Find<GamePlaySceneController>()?.UseCheckpointBooster(isOn);
        }
    }

    /// <summary>Names the chosen boosters for the analytics.</summary>
    public void UpdateBoostUseEvent()
    {
        (bool IsOn, string Name)[] all = [(isMultiplierSelected, "multi_score"), (isShieldSelected, "shield"),
            (isCheckpointSelected, "checkpoint")];
        // The order is fixed, whatever order they were chosen in: checkpoint and then multiplier
        // gives "multi_score,checkpoint". With none chosen the text is empty.
        GlobalService.Instance.boosterUsed = string.Join(',', all.Where(booster => booster.IsOn).Select(booster => booster.Name));
    }

    public void UseBoost()
    {
        // A booster with unlimited time has its toggle locked and deselected by Show, so none is
        // taken from the stock for it.
        if (isMultiplierSelected) Inventory.UseBoostMultiplier();
        if (isShieldSelected) Inventory.UseBoostShield();
        if (isCheckpointSelected) Inventory.UseBoostCheckpoint();
        if (isMultiplierSelected || isShieldSelected || isCheckpointSelected) Player.SaveSoon();
    }

    /// <summary>Opens a tooltip for three seconds and closes the one before.</summary>
    public void ShowToolTip(Node toolTip, string message)
    {
        if (_openingToolTip.Alive())
        {
            Tween.Kill(_openingToolTip);
            // The same tooltip is not shrunk, since it is about to open again from zero below.
            if (_openingToolTip != toolTip) _openingToolTip.ScaleTo(0, TipSeconds);
        }

        _openingToolTip = toolTip;
        // Ends a sequence still running on this tooltip; its closing step would otherwise shut the
        // newly opened one too early.
        Tween.Kill(toolTip);
        // An empty message keeps the text that the tooltip already has.
        if (message.Length > 0) toolTip.GetInChildren<UiText>()!.Text = message;
        toolTip.Scale = Vector2.Zero;
        new TweenSequence(toolTip).Append(toolTip.ScaleTo(1, TipSeconds)).Interval(TipStaysSeconds).Append(toolTip.ScaleTo(0, TipSeconds));
    }

    /// <summary>Selects or deselects a booster and explains it; false for a member, who is only told that it is free.</summary>
    private bool Choose(BoosterToggle booster, bool isOn, string explanation)
    {
        var isCovered = booster.cover.Active;
        // The toggle has already switched itself on when this runs, so for a covered booster this
        // call switches it back.
        booster.Select(isOn && !isCovered);
        if (isOn) ShowToolTip(booster.toolTip, Localization.Get(isCovered ? FreeForVip : explanation));
        // Has to follow Select, as the names are gathered from the current selection.
        UpdateBoostUseEvent();
        return !isCovered;
    }

    private void ShowSong(ConfigSongDataItem song)
    {
        textSongName.text = song.songName;
        textArtist.text = song.singerName;
        // A song without a record gets an empty one, and is shown with no stars or crowns earned
        // unless a new model says otherwise.
        var record = Player.GetPlayerData().GetPlayerSongData(song.GetCorrectSongId(), out var found) ? found : new PlayerSongModel();
        // One crown is enough to replace the row of stars with the row of crowns.
        var hasCrowns = record.crown > 0;
        ShowRow(stars, grayStars, !hasCrowns, record.star);
        ShowRow(crowns, grayCrowns, hasCrowns, record.crown);
        var best = Math.Max(0, Math.Max(record.score, record.scoreMult));
        textHighscore.SetMarkup("{0}: <color=Gold>{1}</color>", Localization.Get("676"), $"{best:N0}");

        static void ShowRow(Node[] earned, Node grey, bool isShown, int count)
        {
            grey.Active = isShown;
            // Each place shows either the earned picture or the grey one: with a count of 2 of 3,
            // the first two are earned and the third is grey. The grey node needs a child for each
            // earned picture.
            for (var i = 0; i < earned.Length; i++)
            {
                earned[i].Active = isShown && i < count;
                grey.Children[i].Active = i >= count;
            }
        }
    }

    private void Hide()
    {
        // Touches are switched off at the first call, which also makes a second call during the
        // fade do nothing.
        if (!panel.Node.Active || !panel.TakesTouches) return;
        panel.TakesTouches = false;
        Tween.Between(panel, panel.Alpha, 0, 0.25f, alpha => panel.Alpha = alpha).OnDone(() => panel.Node.Active = false);
    }
}
