/*
 * Builds the testers' rows that change how the board plays: autoplay, hit boxes, tile shift,
 * themes, boosters and single mechanics. Several settings sit in static fields, so they can be set
 * without a board and outlast one; a live board is also told at once where that matters. Setup
 * hands the tile shift to a board, and OnFirstStart applies the tutorial switch. The mechanics are
 * kept in prefs instead.
 */
using Starlume.Engine;
using static Starlume.GMGroup;

namespace Starlume;

/// <summary>The testers' rows for the board. A change of hit boxes or shift applies to the tiles placed from then on.</summary>
public sealed class GMGameplay : IGMRows
{
    /// <summary>
    /// Each name is both the row's label and, after "GM_", its pref key, so renaming one leaves its
    /// stored choice behind.
    /// </summary>
    private static readonly string[] Mechanics =
        ["CompanionTile", "SliderTile", "BigTile", "LongDotTile", "Pitch", "Intensity", "TempoFollow", "MoodChange"];

    /// <summary>
    /// Runs parallel to the labels Default, Off and On in Mechanic: choosing On gives index 2 and
    /// stores "enable,song_start:0". Keep both lists in the same order.
    /// </summary>
    private static readonly string[] Criteria = ["", "disable,0", "enable,song_start:0"];

    /// <summary>Templates in themes/testers, for the theme classes that no bundle uses.</summary>
    private static readonly string[] TestThemes =
        ["None", "china", "faded", "festive", "glintmouse", "quorra", "selection", "shapeofyou", "thinkingoutloud", "worldcup"];

    /// <summary>
    /// Index into TestThemes, held only in memory, so each run of the game begins at 0, "None".
    /// </summary>
    private static int _testTheme;
    private static bool _endsTutorial;

    public IEnumerable<GMRow> Rows =>
    [
        new GMSwitch(Play, "Autoplay", () => GameConsts.isPlayAuto, isOn => GameConsts.isPlayAuto = isOn),
        new GMSwitch(Play, "Show hit boxes", () => GMTool.isShowDebugLine, isOn => GMTool.isShowDebugLine = isOn),
        new GMSwitch(Play, "Ignore touches beside tiles", () => GMTool.isDisableBackTouch, isOn => GMTool.isDisableBackTouch = isOn),
        new GMSwitch(Play, "Next start ends the tutorial", () => _endsTutorial, isOn => _endsTutorial = isOn),
        GMField.Number(Play, "Hit box scale", () => GMTool.additionSize, size => SetHitBoxes((float)size, GMTool.yOffset)),
        GMField.Number(Play, "Hit box offset", () => GMTool.yOffset, offset => SetHitBoxes(GMTool.additionSize, (float)offset)),
        GMField.Number(Play, "Tile shift, 0 to 1", () => GMTool.tileSlider, SetTileSlider),
        new GMSwitch(Play, "Touch assistant (no hit boxes)", () => GMTool.useTouchAssistant, isOn => GMTool.useTouchAssistant = isOn),
        new GMCall(Play, "Skip one loop", () => Board?.SkipOneLoop()),
        new GMCall(Play, "Play the checkpoint show", () => Board?.PlaySkipEffect()),
        new GMCall(Play, "Give one of each booster", GiveBoosters),
        GMField.Number(Play, "Volume curve (sm)", () => Smoothness.GetCurrOptionSmoothness(),
            option => Smoothness.GMSetSmooth((int)option)),
        new GMField(Play, "Theme", () => GMTool.forcedTheme, theme => GMTool.forcedTheme = theme),
        new GMCall(Play, "Unlock the strip's themes", static () => SceneTree.Find<ThemeShop>().IfAlive()?.UnlockAllThemesLocally()),
        new GMCall(Play, "Place a tile that unlocks them", PlaceUnlockTile),
        new GMChoice(Play, "Test theme", TestThemes, () => _testTheme, SetTestTheme),
        GMChoice.Override(Play, "Native song player", "gm_use_superpowered"),
        .. Mechanics.Select(Mechanic),
    ];

    /// <summary>
    /// Null when no board is alive. Asking with autoNew false keeps a mere look at the rows from
    /// creating one, so callers must handle null.
    /// </summary>
    private static GamePlayCore? Board => GamePlayCore.GetInstance(autoNew: false).IfAlive();
    private static ABSmoothnessManager Smoothness => ABSmoothnessManager.Instance;

    /// <summary>
    /// Gives a board the shift that was chosen earlier, perhaps while no board existed.
    /// </summary>
    public static void Setup(GamePlayCore board) => board.OnSliderChange(GMTool.tileSlider);

    /// <summary>
    /// The switch is not reset here, so while it stays on every call marks the tutorial as done.
    /// Turning it off does not undo the mark.
    /// </summary>
    public static void OnFirstStart()
    {
        if (_endsTutorial) PlayerDataService.Instance.isTutorialDone = true;
    }

    /// <summary>
    /// Index 0 clears the override with null, since "None" is no template. Index 3, for example,
    /// looks up "themes/testers/festive".
    /// </summary>
    private static void SetTestTheme(int index)
    {
        _testTheme = index;
        GameSettingInitial.TestTheme = index == 0 ? null : Template.Find("themes/testers/" + TestThemes[index]);
    }

    /// <summary>
    /// Does nothing without a board. The shop is looked up at the tap, not when the tile is placed,
    /// so if none is alive by then the tile still goes but nothing is unlocked.
    /// </summary>
    private static void PlaceUnlockTile()
    {
        if (Board is not { } board) return;
        var tile = Template.Find("Gameplay/Themes/UnlockTile").Build<TileUnlockTheme>(board.Node);
        tile.SetLane(1);
        tile.OnTapUnlockTheme = () =>
        {
            SceneTree.Find<ThemeShop>().IfAlive()?.UnlockAllThemesLocally();
            tile.Node.Destroy();
        };
    }

    /// <summary>
    /// Both hit box rows end here, each passing the other's current value unchanged. A scale of 0
    /// becomes 0.1 and one of 20 becomes 10. Without a board the values just wait in GMTool; with
    /// one, its hit boxes are read again.
    /// </summary>
    private static void SetHitBoxes(float size, float offset)
    {
        GMTool.additionSize = Math.Clamp(size, 0.1f, 10);
        GMTool.yOffset = Math.Clamp(offset, -20, 20);
        if (Board is { } board) board.HitBoxes.Read(board.tileSizeY);
    }

    /// <summary>
    /// An entry of 1.5 is stored as 1. The board gets the stored value, not the entry, so it sees
    /// the same limits as one prepared by Setup.
    /// </summary>
    private static void SetTileSlider(double value)
    {
        GMTool.tileSlider = (float)Math.Clamp(value, 0, 1);
        Board?.OnSliderChange(GMTool.tileSlider);
    }

    private static void GiveBoosters()
    {
        var inventory = PlayerDataService.Instance.GetPlayerData().Inventory;
        inventory.boostShield++;
        inventory.boostCheckpoint++;
        inventory.boostMultiplier++;
        PlayerDataService.Instance.Save();
    }

    /// <summary>
    /// A stored text that is not in Criteria gives index -1, which matches none of the three
    /// labels. The pref is written before the reset, so whatever reads it during or after the reset
    /// finds the new choice.
    /// </summary>
    private static GMChoice Mechanic(string name) =>
        new(Play, name, ["Default", "Off", "On"], () => Array.IndexOf(Criteria, Prefs.GetString("GM_" + name)), index =>
        {
            Prefs.SetString("GM_" + name, Criteria[index]);
            ConfigManager.Instance.configsFrb.MusicalizationConfig.Reset();
        });
}
