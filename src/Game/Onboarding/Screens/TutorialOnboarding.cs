/*
 * Runs the song list of the first run. OnStart plays the automatic song if there is one; otherwise
 * the songs are shuffled and ShowList builds the rows and starts the preview routine. Genre
 * buttons and the survey replace the songs and come back through ShowList, which must follow each
 * such change because rows and previews read the same field. A pressed card opens the game itself,
 * while PlaySong here only stops the previews and reports the start.
 */
using System.Collections;
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// Lets a new player choose the first song from a list whose previews play in turn, or starts the configured one at once.
/// Genre buttons and the survey's answers narrow the list.
/// </summary>
public sealed partial class TutorialOnboarding : Component
{
    private const int OfflineSongId = 137;

    /// <summary>By the id of the button: the genre in the song table, and its name in the analytics.</summary>
    private static readonly (string Genre, string Reported)[] GenreMapping =
        [(HipHopRap, "hiphop/rap"), (EDMDance, "dance/edm"), (Rock, "rock"), (Pop, "pop")];

    public UiList listView = null!;

    /// <summary>The cards' tints, used in turn.</summary>
    public Color[] songCardBGs = [];
    public Node onboarding2022 = null!;

    /// <summary>Holds the genre buttons, in the order of their ids.</summary>
    public Node themeSelect = null!;
    public Node effectSnow = null!;

    /// <summary>The list recycles its cards.</summary>
    private readonly HashSet<TutorialSongCardUGUI> _subscribed = [];
    /// <summary>
    /// Limits the report of a start to one; it does not hold back the card, which opens the game on
    /// its own.
    /// </summary>
    private bool _canPlay = true;
    private Routine? _autoPlayPreview;

    /// <summary>The songs of the list, in its order.</summary>
    public List<ConfigSongDataItem> songs { get; private set; } = [];

    /// <summary>The song that starts without a choice, if the tutorial's table has it.</summary>
    public static ConfigSongDataItem? AutoStartSong => FirstRun.TutorialSongs.Find(static song => song.id >= 0 && song.id == AutoStartId);

    /// <summary>
    /// Offline the configured id is ignored in favour of the fixed one. If the tutorial table lacks
    /// that song, AutoStartSong is null and the list appears as usual.
    /// </summary>
    private static int AutoStartId => Device.IsOnline ? ConfigManager.Instance.configsFrb.auto_start_tutorial : OfflineSongId;

    private static bool IsWinter => ConfigManager.Instance.configsFrb.showXmasSnow2;

    public override void OnCreate()
    {
        this.Listen(MessageBusType.DoneInappSurvey, OnDoneInappSurvey, Until.Destroyed);
        // The position of a button is its index into GenreMapping, so the two orders must agree
        // and there may be no more buttons than entries. A button whose genre has no songs is
        // hidden.
        foreach (var (id, button) in themeSelect.AllInChildren<UiButton>().Index())
        {
            button.Click.Add(() => ButtonTheme_OnClick(id));
            button.Node.Active = SongsOfGenre(id).Count > 0;
        }
    }

    public override void OnStart()
    {
        FirstRun.PassSurvey();
        onboarding2022.Active = true;
        themeSelect.Active = FirstRun.Flow.genreSelect;
        effectSnow.Active = IsWinter;
        songs = FirstRun.TutorialSongs;
        LogV2.Log("auto_start_tutorial : " + AutoStartId);
        // The game opens at once here, so neither the list nor its previews are started.
        if (AutoStartSong is { } song)
        {
            FirstRun.Play(song);
            return;
        }

        StartRoutine(ShuffleAndShow());
        if (Device.IsOnline && FirstRun.Flow.genreSelect) AudioEffectManager.Instance.PlaySoundIntro();
    }

    public void ButtonTheme_OnClick(int id)
    {
        AnalyticsHelper.LogNormalAnalytic("genre_click", "genre_name", GenreMapping[id].Reported);
        AudioEffectManager.Instance.ResetIntro();
        // FindAll returns a new list, so the shuffle below does not disturb the order of the song
        // tables.
        songs = SongsOfGenre(id);
        Helpers.Shuffle(songs);
        ShowList();
    }

    /// <summary>A card was pressed; it starts the game itself.</summary>
    public void PlaySong()
    {
        // Comes before the check, so previews stop at a repeated press too.
        StopPreviewRoutine();
        FirstRun.LogIfNew("FN Tutorial Play Click");
        if (!_canPlay) return;
        _canPlay = false;
        RuntimePermission.Ensure(Report, static () => FirstRun.LogIfNew("FN Permission Start"));

        static void Report()
        {
            FirstRun.LogIfNew("FN Permission End");
            FirstRun.MarkStarted();
            GlobalService.Instance.onBoardingStep = true;
            FirstRun.LogIfNew("FN Tutorial Call Move GP");
        }
    }

    public void StopPreviewRoutine() => StopRoutine(_autoPlayPreview);

    /// <summary>
    /// OnCreate's test for hiding a button and the click share this rule, so a visible button leads
    /// to at least one song as long as the flow and tables stay the same.
    /// </summary>
    private static List<ConfigSongDataItem> SongsOfGenre(int id) =>
        (FirstRun.Flow.newSong1m ? FirstRun.TutorialSongs : FirstRun.MainSongs).FindAll(song => song.genre == GenreMapping[id].Genre);

    private IEnumerator ShuffleAndShow()
    {
        Helpers.Shuffle(songs);
        yield return null;
        ShowList();
    }

    private void ShowList()
    {
        FirstRun.LogIfNew("FN Start Onboarding");
        FirstRun.LogIfNew("FN End Onboarding");
        GlobalService.Instance.CurrentSongPlayType = "tutorial";
        // One row more than there are songs: row 0 is the text, and row n shows songs[n - 1].
        listView.Show(songs.Count + 1, BuildItem);
        listView.ScrollTo(0);
        Tween.Between(listView, Screen.Width, 0, 0.2f, x => onboarding2022.Rect!.AnchoredPosition = new(x, 0));
        // The former routine has to end first, or after a genre click two of them would compete
        // for the one preview player.
        StopPreviewRoutine();
        _autoPlayPreview = StartRoutine(PlayPreviews());
    }

    private Node BuildItem(UiList list, int index)
    {
        if (index == 0) return list.NewRow("Text");
        var row = list.NewRow(IsWinter ? "ItemSong4_Xmas" : "ItemSong4");
        var card = row.Need<TutorialSongCardUGUI>();
        // Needs at least one tint, as the remainder by zero throws. With three tints, rows 1 to 4
        // get tints 0, 1, 2 and 0.
        card.songCardBG.Color = songCardBGs[(index - 1) % songCardBGs.Length];
        // Counts from 1 because of the text row; the card later reports it as the song's location.
        card.tempPos = index;
        card.from = "tutorial";
        card.Model = songs[index - 1];
        // Handlers are attached only when a card is first seen. A recycled card that received them
        // again would call PlaySong twice for one press.
        if (!_subscribed.Add(card)) return row;
        card.OnPlayClick += PlaySong;
        card.OnPlayPreview += StopPreviewRoutine;
        card.OnPausePreview += StopPreviewRoutine;
        return row;
    }

    private IEnumerator PlayPreviews()
    {
        const float pauseAfterFailure = 1;
        var previews = PlaySongPreviewManager.Instance;
        // Runs in a circle until it is stopped: three songs give 0, 1, 2, 0. An empty list ends it
        // immediately.
        for (var index = 0; songs.Count > 0; index = (index + 1) % songs.Count)
        {
            previews.Reset();
            // Null means that the song is still loading. Either callback fills it in, so the wait
            // below ends on failure as well as on success.
            float? seconds = null;
            previews.PlayPreview(songs[index], (song, clip) =>
            {
                previews.defaultLoadComplete(song, clip);
                seconds = clip.Length;
            }, song =>
            {
                if (song != null) previews.defaultLoadFail(song);
                // The pause keeps a list whose songs all fail to load from racing through them
                // without a break.
                seconds = pauseAfterFailure;
            });
            yield return Wait.Until(() => seconds != null);
            // After a success this is the clip's length, so the next preview follows when the
            // current one has run out.
            yield return Wait.Seconds(seconds!.Value);
        }
    }
}
