namespace Starlume;

/// <summary>What themes, lessons and tiles ask of the chart that is played. <see cref="Level.Publish"/> sets it.</summary>
public partial class GlobalService
{
    /// <summary>Difficulty for which levels are generated.</summary>
    public GameDifficulty currentGameDifficulty = GameDifficulty.Normal;

    public int MinBPM = 60;
    public int MaxBPM = 170;

    /// <summary>Speed of the background's animation at <see cref="MinBPM"/>.</summary>
    public float MinSpeed = 0.62f;

    /// <summary>Speed of the background's animation at <see cref="MaxBPM"/>.</summary>
    public float MaxSpeed = 0.075f;

    /// <summary>Tempo of the current song, held to the range of the background's animation.</summary>
    public int SongBPM;
    public float speedChangeBG;

    /// <summary>Mood changes of the current chart: seconds on the section-stretched time axis, mood level 0..4.</summary>
    public List<(float time, int mood)> moodMapListNew = [];

    /// <summary>The gameplay looks for notes that overlap in the current chart.</summary>
    public bool checkOverlappedNotes;

    /// <summary>Lesson to show with the current chart: 0 none, 1 slides, 2 companion tiles, 3 big tiles.</summary>
    public int music_tut;

    public bool IsMoodChangeAvailable => moodMapListNew.Count > 0;

    /// <summary>Fits the background's animation to the tempo of a song.</summary>
    public void CalcSpeedAnimBG(int bpm)
    {
        SongBPM = Math.Clamp(bpm, MinBPM, MaxBPM);
        speedChangeBG = MinSpeed + (MaxSpeed - MinSpeed) * (SongBPM - MinBPM) / (MaxBPM - MinBPM);
    }
}
