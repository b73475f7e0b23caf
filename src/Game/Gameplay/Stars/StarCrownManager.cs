using System.Collections;
using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// Awards the stars of the song and the crowns of its faster loops: one for the last note of each of the song's phases.
/// </summary>
public sealed class StarCrownManager : SingletonMono<StarCrownManager>
{
    /// <summary>Two tiles so close to each other are one milestone.</summary>
    private const int MIN_NOTE_CHANGE_STAR = 5;

    private const int Phases = 3;

    private int currentStar;
    private int indexTrack;
    private int tileBefore = -1;
    private int lastPlayed;
    private int _playedSinceStar;

    /// <summary>The tile of a milestone that was taken off the board; the next tile after it counts in its place.</summary>
    private int _removedMilestone;

    /// <summary>The number of stars and crowns, 0 to 6; the flag is set when one was earned by playing.</summary>
    public static event Action<int, bool>? onStarChange;

    /// <summary>A tile was played.</summary>
    public static event Action? onTileRemoved;

    /// <summary>A tile was taken off the board unplayed.</summary>
    public static event Action? onTileRemovedForSync;

    /// <summary>How much of the way from the last star or crown to the next one is played, 0 to 1.</summary>
    public float ShareOfNextStar => currentStar >= Counter.maxSegenment ? 0
        : Math.Min(1, _playedSinceStar / (float)Math.Max(1, pointToNextStar[currentStar + 1] - pointToNextStar[currentStar]));

    /// <summary>How many notes, counted through the loops, come before each star and crown.</summary>
    public int[] pointToNextStar { get; private set; } = new int[Counter.maxSegenment + 1];

    public int totalNote { get; private set; }

    public override void OnCreate()
    {
        GamePlayCore.Instance.OnTileHit_PointerDown += OnTileHit;
        GamePlayCore.Instance.OnShieldHit_Completed += OnTileHit;
        GamePlayCore.Instance.OnRemoveTileForSync += OnRemoveTileForSync;
        TileStart.onStartInCheckPoint += OnStartFromCheckPoint;
        UntilDestroyed(() => TileStart.onStartInCheckPoint -= OnStartFromCheckPoint);
    }

    /// <summary>Finds the milestones of a song.</summary>
    public void OnGameSetUp(List<NoteData> noteDatas, ConfigSongDataItem songItem, float duration)
    {
        (currentStar, indexTrack, tileBefore, lastPlayed) = (0, 0, -1, 0);
        _playedSinceStar = 0;
        _removedMilestone = 0;
        totalNote = noteDatas.Count;
        var clips = songItem.SongTrackClip;
        var hasPhases = clips.Count >= Phases && clips[0] != clips[1] && clips[1] != clips[2];
        if (!hasPhases) songItem.UpdateSongTrackClip(duration);
        var marks = Marks(noteDatas);
        if (!hasPhases || marks.Count < Phases || marks[0] < 1) marks = MarkByCount(noteDatas);
        pointToNextStar = StarTable.NotesBefore(marks);
    }

    /// <summary>Sets the number, as the bar does while it fills up to a checkpoint.</summary>
    public void UpdateStar(int star, bool manual)
    {
        if (star != currentStar) indexTrack = star > 0 ? StarTable.MarkOf(Math.Min(star, Counter.maxSegenment)) : 0;
        currentStar = star;
        Announce(manual);
    }

    /// <summary>Awards the stars before a checkpoint once more, one after the other.</summary>
    private void OnStartFromCheckPoint(int star, int score)
    {
        if (currentStar != star) StartRoutine(Award(star));
    }

    private static List<int> Marks(List<NoteData> notes)
    {
        var marks = new List<int>();
        for (var i = 0; i < notes.Count && marks.Count < Phases; i++)
            if (IsMilestone(notes[i])) marks.Add(i);
        return marks;
    }

    /// <summary>For charts without usable marks.</summary>
    private static List<int> MarkByCount(List<NoteData> notes)
    {
        List<int> marks = [(int)(notes.Count * 0.3f), (int)(notes.Count * 0.6f), notes.Count - 1];
        foreach (var note in notes) note.noteEvent = -1;
        for (var i = 0; i < marks.Count; i++) notes[marks[i]].noteEvent = 2 * (i + 1);
        return marks;
    }

    private static bool IsMilestone(NoteData note) => note.noteEvent > 0 && note.noteEvent % 2 == 0;

    private void OnTileHit(TileBase tile, Vector2 position)
    {
        // A big tile is played once, however often it is tapped, and a watched game is not the player's.
        if (GamePlayCore.Instance.isInSpectatorMode || tile.globalIndex == lastPlayed || tile.IsAskedAgain) return;
        lastPlayed = tile.globalIndex;
        onTileRemoved?.Invoke();
        _playedSinceStar++;
        if (currentStar >= Counter.maxSegenment) return;
        if (_removedMilestone > 0 && tile.globalIndex > _removedMilestone)
        {
            _removedMilestone = 0;
            OnChangeTrack();
            return;
        }

        if (!IsMilestone(tile.noteData)) return;
        var isNew = tile.globalIndex - tileBefore > MIN_NOTE_CHANGE_STAR;
        tileBefore = tile.globalIndex;
        if (isNew) OnChangeTrack();
    }

    private void OnRemoveTileForSync(TileBase tile)
    {
        onTileRemovedForSync?.Invoke();
        if (IsMilestone(tile.noteData)) _removedMilestone = tile.globalIndex;
    }

    /// <summary>A crown follows from its milestone, not from those before it: a game from a checkpoint may have skipped one.</summary>
    private void OnChangeTrack()
    {
        indexTrack++;
        var earned = indexTrack <= StarTable.Stars ? currentStar + 1 : StarTable.WonWith(indexTrack);
        if (earned > currentStar) AddStar(earned);
    }

    private void AddStar(int star)
    {
        currentStar = star;
        if (ConfigManager.Instance.configsFrb.fever_vfx_on && currentStar is 2 or 3)
            MessageBus.Annouce(new Message(MessageBusType.ChangeVFXFever, currentStar == 2 ? 1 : 0));
        CountQuests();
        Tournament.AddCrown(GlobalService.Instance.CurrentSongPlay?.id ?? 0);
        Announce(manual: true);
        if (currentStar != StarTable.Stars || GlobalService.Instance.CurrentSongPlay is not { } song) return;
        AnalyticsHelper.LogSongEndUnique3Starts(song, "normal");
        AnalyticsHelper.LogSongEnd3Stars(song, "normal");
    }

    private void Announce(bool manual)
    {
        Counter.star = currentStar;
        _playedSinceStar = 0;
        onStarChange?.Invoke(currentStar, manual);
        MessageBus.Annouce(new Message(MessageBusType.ActionPhaseBG, currentStar));
    }

    private void CountQuests()
    {
        if (currentStar == 1) Count(QuestType.PlaySong);
        if (currentStar == 1 && GlobalService.Instance.isPlayingANewSong) Count(QuestType.PlayNewSong);
        if (currentStar == StarTable.Stars + 1) Count(QuestType.PlaySongCrown);
        Count(currentStar <= StarTable.Stars ? QuestType.CollectStar : QuestType.CollectCrown);
        if (currentStar == StarTable.Stars) Count(QuestType.ReachAny3Stars);
        if (currentStar == Counter.maxSegenment) Count(QuestType.ReachAny3Crowns);

        static void Count(QuestType type) => QuestManager.CountQuest(type, 1, true);
    }

    private IEnumerator Award(int star)
    {
        indexTrack = StarTable.MarkOf(star);
        yield return null;
        for (currentStar = 0; currentStar < star;)
        {
            AddStar(currentStar + 1);
            yield return Wait.Seconds(0.1);
        }
    }
}
