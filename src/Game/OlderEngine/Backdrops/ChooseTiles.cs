using Starlume.Engine;

namespace Starlume;

/// <summary>Lets the player choose before a game between the game's own notes and those of the theme.</summary>
public sealed class ChooseTiles : Component
{
    private const int OwnNotes = 0, ThemeNotes = 1;

    /// <summary>Themes whose picture is not the first one, in the order of the pictures.</summary>
    private static readonly string[] Themes = ["", "ROCKCONCERT", "VALLEY", "SUMMER", "WORLDCUP", "INDEPENDENCEDAY", "POPULAR_FADED"];

    public UiToggle toogleCurrent = null!;
    public UiToggle toogleThems = null!;

    /// <summary>One picture for each theme.</summary>
    public Sprite[] listImgThemes = [];
    public UiImage themeImg = null!;

    private static GlobalService Session => GlobalService.Instance;

    public override void OnStart()
    {
        SetImgByThemes(Session.actionPhaseThemes);
        var isThemed = Session.GetStylesTiles() == ThemeNotes;
        toogleCurrent.SetWithoutNotify(!isThemed);
        toogleThems.SetWithoutNotify(isThemed);
    }

    public void SetImgByThemes(string theme) => themeImg.Sprite = listImgThemes[Math.Max(Array.IndexOf(Themes, theme), 0)];

    [Bindable]
    public void OnChooseTileCurrent()
    {
        if (toogleCurrent.IsOn) Choose(OwnNotes);
    }

    [Bindable]
    public void OnChooseTileThems()
    {
        if (toogleThems.IsOn) Choose(ThemeNotes);
    }

    /// <summary>From now on, also in later runs, the theme is played with the game's notes.</summary>
    public static void ChooseOwnNotes() => Keep(OwnNotes);

    private static void Choose(int style)
    {
        Keep(style);
        MessageBus.Annouce(new Message(MessageBusType.ChangeTilesThems, 0));
    }

    /// <summary>The session would keep a later choice for the run only.</summary>
    private static void Keep(int style)
    {
        Session.SetStylesTiles(style);
        Prefs.SetInt(Session.actionPhaseThemes + "tilesStyles", style);
    }
}
