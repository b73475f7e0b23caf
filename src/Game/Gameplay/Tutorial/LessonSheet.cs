using Starlume.Engine;

namespace Starlume;

/// <summary>The popup that explains a kind of tile: a heading, a demonstration, what to do, and how with mouse and keys.</summary>
public sealed class LessonSheet : Component
{
    /// <summary>
    /// The lesson of taps and holds. Slides, pairs and big tiles are 1 to 3, as in <see cref="GlobalService.music_tut"/>.
    /// </summary>
    public const int Basics = 0;
    public const int Slides = 1;
    public const int Pairs = 2;
    public const int BigTiles = 3;

    private const string TapAndHold = "Tap & Hold tile at the Perfect Line";

    private static readonly (string Script, string Heading, string? Lead, string Text, string How)[] Lessons =
    [
        ("Gameplay", TapAndHold, null, "1339", "lesson.how.basics"),
        ("Slider", "lesson.slides", TapAndHold, "1340", "lesson.how.slide"),
        ("Dual", "lesson.new_tile", null, "1124", "lesson.how.pair"),
        ("Big", "lesson.new_tile", null, "1126", "lesson.how.big"),
    ];

    public Node sheet = null!;
    public LessonDemo demo = null!;
    public UiText heading = null!;

    /// <summary>What comes before the new move, where the lesson builds on the first one.</summary>
    public UiText lead = null!;
    public UiText text = null!;
    public UiText how = null!;

    /// <summary>Usable once the sheet may be closed.</summary>
    public UiButton gotIt = null!;

    private int _lesson;

    /// <summary>The player clicked anywhere, or pressed Enter or Escape.</summary>
    public Action? Clicked { get; set; }

    public static LessonSheet Build(Node parent) => Template.Find("Tutorial/Lesson").Build(parent).Need<LessonSheet>();

    /// <summary>The chart reader no longer asks for this lesson.</summary>
    public static void MarkTaught(int lesson)
    {
        if (lesson == Basics) return;
        Prefs.SetInt(GameConsts.LessonsKey, Prefs.GetInt(GameConsts.LessonsKey) | (1 << (lesson - 1)));
        Prefs.SaveSoon();
    }

    /// <summary>Shows a lesson, which cannot be closed for some seconds.</summary>
    public void Show(int lesson, float lockedSeconds)
    {
        var content = Lessons[lesson];
        _lesson = lesson;
        Node.Active = true;
        heading.Key = content.Heading;
        lead.Key = content.Lead;
        lead.Node.Active = content.Lead != null;
        text.Key = content.Text;
        how.Key = content.How;
        demo.Play(content.Script);
        sheet.PopIn();
        SetLocked(true);
        Tween.Kill(this);
        Tween.Call(this, lockedSeconds, () => SetLocked(false));
    }

    /// <summary>Returns false while the sheet is locked or closed.</summary>
    public bool TryClose()
    {
        if (!Node.Active || !gotIt.Interactable) return false;
        Node.Active = false;
        if (_lesson != Basics) return true;
        FirstRun.IsBasicsLessonDue = false;
        Prefs.SaveSoon();
        return true;
    }

    [Bindable]
    public void OnClick() => Clicked?.Invoke();

    /// <summary>The area around the sheet is locked too, or else the keyboard's focus would go there and frame the whole screen.</summary>
    private void SetLocked(bool isLocked)
    {
        gotIt.Interactable = !isLocked;
        Node.Need<UiButton>().Interactable = !isLocked;
    }
}
