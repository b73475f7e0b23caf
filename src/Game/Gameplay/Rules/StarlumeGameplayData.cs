using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// The song being played, as the note-synchronised engine and the battle screens share it: notes, speeds and star milestones. It
/// passes touches and changes of speed on to the theme.
/// </summary>
public sealed class StarlumeGameplayData : Singleton<StarlumeGameplayData>
{
    /// <summary>Width over height of the screen that the songs' speeds were chosen for.</summary>
    private const float ReferenceAspect = 0.5625f;

    private const int Sections = 3;

    public Difficulty difficult = Difficulty.Advanced;
    public List<NoteData>? notesData;
    public AudioClip? backgroundTrack;
    public float timeInGamePlay;
    public INoteTheme? currentThemes;

    /// <summary>A new game may have event boxes; the engine's display chooses their notes.</summary>
    public event Action? ActiveBonusBoxEvent;

    /// <summary>Notes pressed so far.</summary>
    public int InGamePointPress { get; set; }

    /// <summary>The section of the song, counted on through its loops.</summary>
    public int InGameTrack { get; set; }

    public int Star { get; set => field = Math.Min(value, Counter.maxSegenment); }

    /// <summary>How fast the loop plays.</summary>
    public float Speed
    {
        get;
        set
        {
            field = value;
            LogV2.Log("Set speed: " + value);
        }
    }

    public float CameraSpeed
    {
        get;
        set
        {
            field = value;
            LogV2.Log("Change CamSpeed: " + value);
            OnChangeCameraSpeed(value);
        }
    }

    /// <summary>The number of pressed notes at which each star and crown is reached.</summary>
    public int[] PointToNextStart { get; } = new int[Counter.maxSegenment + 1];

    private static ConfigSongDataItem? Song => GlobalService.Instance.CurrentSongPlay;

    private float SpeedOfTrack => Song?.SongTrackSpeed is { Count: > 0 } speeds ? speeds[InGameTrack % speeds.Count] : 1;

    public static bool IsChallengeMode() => GlobalService.Instance.IsChallengeMode;

    public static ConfigSongDataItem? InitSongPlay(int songId) => ConfigManager.Instance.configSongData?.GetSongDataItemById(songId);

    /// <summary>The lane of the other tile of a pair.</summary>
    public static int GetIndexOfCouple(int index) => MidiGeneratorNew.GetIndexOfCouple(index);

    public void NoteTouch(bool touchOn, bool endRoundMidi) => currentThemes?.NoteTouched(touchOn, endRoundMidi);
    public void NoteTouch(Vector2 position, int tileIndex, bool isLongNote) => currentThemes?.NoteTouched(position, tileIndex, isLongNote);
    public void NoteTouch(Node target, int tileIndex, bool isLongNote) => currentThemes?.NoteTouched(target, tileIndex, isLongNote);
    public void NoteEnded(int tileIndex) => currentThemes?.NoteEnded(tileIndex);
    public void OnChangeCameraSpeed(float speed) => currentThemes?.OnChangeCameraSpeed(speed);

    /// <summary>A pair counts as two notes.</summary>
    public int GetTotalNote() => notesData?.Sum(note => note.type is NoteDataType.Dual_Single or NoteDataType.Dual_Multi ? 2 : 1) ?? 0;

    public float GetSpeedSoundTrack() => SpeedOfTrack * Speed;

    /// <summary>-1 when there is no further star.</summary>
    public int GetNumTileTillNextStar() => Star is < 0 or >= Counter.maxSegenment ? -1 : PointToNextStart[Star + 1] - InGamePointPress;

    public void SetCameraSpeed()
    {
        var distance = Song?.beginDistanceBySecond ?? 0;
        var screenSpeed = ReferenceAspect / (Screen.Width / Screen.Height);
        CameraSpeed = distance * Speed * SpeedOfTrack * screenSpeed;
        LogV2.Log(
            $"BeginDistanceBySeconds: {distance} CameraSpeed:{CameraSpeed} screenSpeed: {screenSpeed} speedTrack: {SpeedOfTrack} Speed: {Speed}");
    }

    public void ResetNewGame()
    {
        LogV2.Log("ResetNewGame");
        timeInGamePlay = 0;
        InGamePointPress = 0;
        InGameTrack = 0;
        Star = 0;
        if (!IsChallengeMode())
        {
            FindMilestones();
            if (GlobalService.Instance.PlayMode is not (GAME_PLAY_MODE.ONLINE or GAME_PLAY_MODE.TRIALTHEMES))
            {
                ActiveBonusBoxEvent?.Invoke();
                GlobalService.Instance.BoxEventInGame = 0;
            }
        }

        Speed = Song?.gameSpeedBegin ?? 1;
        SetCameraSpeed();
    }

    /// <summary>A chart that marks fewer than three section ends is divided evenly.</summary>
    private void FindMilestones()
    {
        var notes = notesData ?? [];
        var ends = Enumerable.Range(0, notes.Count).Where(i => notes[i].noteEvent >= 2 && notes[i].noteEvent % 2 == 0).ToList();
        if (ends.Count < Sections) ends = [.. Enumerable.Range(1, Sections).Select(i => Math.Max(0, notes.Count * i / Sections - 1))];
        int[] points = [0, ends[0], ends[1], ends[2], ends[0] + ends[2], 2 * ends[2], 3 * ends[2]];
        points.CopyTo(PointToNextStart, 0);
    }
}

/// <summary>A theme of the note-synchronised engine, which may react to what is played.</summary>
public interface INoteTheme
{
    /// <summary>It brings looks of its own for the notes.</summary>
    bool isHaveStyleNote();

    void NoteTouched(bool touchOn, bool endRoundMidi);
    void NoteTouched(Vector2 wPos, int tileIndex, bool isLongNote);
    void NoteTouched(Node target, int tileIndex, bool isLongNote);
    void NoteEnded(int tileIndex);
    void OnChangeCameraSpeed(float speed);
}
