namespace Starlume;

public sealed partial class GameConfigModel
{
    public List<int> listlimitTouchFalseUp = [5, 3, 1, 0];
    public List<int> listlimitTouchFalseDown = [6, 3, 2, 0];
    public List<int> listDistanSyncConfig = [100, 150, 220, 300]; // distance steps of the online sync
    public List<int> listlimitTouchFalseUp1 = [6, 4, 3, 2];
    public List<int> listlimitTouchFalseDown1 = [6, 4, 3, 2];
    public List<int> listDistanSyncConfig1 = [150, 220, 300, 400];
    public List<int> listlimitTouchFalseUp2 = [6, 5, 4, 3];
    public List<int> listlimitTouchFalseDown2 = [6, 5, 4, 3];
    public List<int> listDistanSyncConfig2 = [150, 220, 300, 400];
    public bool useBackupGamePlay;
    public float TIME_SYNC_LIMIT = 0.1f; // online progress sync limit
    public float TIME_SMOOTH_BEGIN = 0.15f; // seconds of smoothing at the start and at the end of a played audio piece
    public float TIME_SMOOTH_END = 0.15f;
    public float AUDIO_DELAY_MIDI = 0.1f;
    public float AUDIO_DELAY_PLAY = 0.1f;
    public float TIME_DELAY_INTERRUPT = 0.5f;
    public float DELAY_TIME_FOR_SYNC = 0.1f;
    public float ANDROID_ADD_DISTANCE; // extra tile distance on Android
    public bool PERPECT_MODE = true; // perfect judgement and the perfect line
    public bool PERPECT_LINE = true;
    public float PERPECT_LOCATION = -600f; // position of the perfect line
    public float PERPECT_LOCATION_Y_SPRITE = 120f;
    public float TIME_MAXIMUM_SKIP_NOTE = 0.01f;
    public float DISTANCE_PERFECT = 250f; // judgement distances
    public float DISTANCE_GOOD = 450f;
    public float DISTANCE_WITH_NOTE = 400f;
    public int SCORE_PERFECT = 5; // points of a perfect hit
    public int SCORE_GREAT = 3; // points of a great hit
    public int SCORE_GOOD = 2;
    public int SCORE_BAD = 1;
    public float NOTE_CENTER = 240f;
    public string KEY_AUDIO_LATENCY = "Audio_Latencyv3.90"; // preference key of the measured audio latency
    public float DEFAULT_AUDIO_LATENCY; // latency used when none is stored
    public float FACTOR_PERFECT = 0.22f; // judgement windows as factors
    public float FACTOR_GREAT = 0.4f;
    public float FACTOR_GOOD = 0.7f;
    public int lastNoteTutorial = 8;
    public int step2NoteTutorial = 4;
    public float overlapValue = 0.2f;
    public List<float> cacheBoundDifficulty = []; // difficulty bounds of the song table
}
