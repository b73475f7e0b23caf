using System.Numerics;
using Starlume.Engine;

namespace Starlume.Game.Tests.OlderEngine;

/// <summary>The older engine's board in the headless host, with a song that clicks at every note.</summary>
internal sealed class OlderBoard : IDisposable
{
    private readonly int _finger = 20;
    private readonly Dictionary<NoteBase, int> _held = [];
    private int _fingers;

    public OlderBoard(List<NoteData> notes, double framesPerSecond = 60, Action? configure = null)
    {
        Host = new Headless(framesPerSecond);
        MessageBus.Instance.Initialize();
        ConfigManager.Instance.configsFrb = new GameConfigFirebase();
        ConfigManager.Instance.configs = new GameConfigModel();
        GlobalService.Instance.CurrentSongPlay =
            new()
            {
                id = 1,
                songName = "clicks",
                str_SongClip = "0;0;0",
                str_SongSpeed = "1;1;1",
                beginDistanceBySecond = 1500,
                addExtraDistance = 1000,
            };
        GlobalService.Instance.actionPhaseThemes = "DEFAULT";
        configure?.Invoke();
        AudioEffectManager.Instance.MuteBGSound(true);
        StarlumeNativeAudio.Instance.SetVolume(0);
        Sound = SceneTree.FindNode(nameof(SP))!.Need<AudioSource>();
        Sound.Clip = Gameplay.BoardGame.Clicks(notes);
        StarlumeGameplayData.Instance.notesData = notes;
        Game = new Node("Game").Add<DororIduduzizuGamePlaySyncOp3>();
        Board = Template.Find("OlderEngine/Board").Build<InGameUIControllerSyncOp3>();
        Game.OnGameOver += () => Losses++;
        Host.Step();
        Begin();
    }

    public Headless Host { get; }
    public DororIduduzizuGamePlaySyncOp3 Game { get; }
    public InGameUIControllerSyncOp3 Board { get; }

    /// <summary>The song player.</summary>
    public AudioSource Sound { get; }

    /// <summary>How often the game was reported as lost.</summary>
    public int Losses { get; private set; }

    public NoteBase Next => Board.GetLastNoteCanTouch()!;

    /// <summary>How far above the lower edge of the screen the line is, in board units from the middle of the view.</summary>
    public float Line => Board.GetPerfectLocation().Y;

    /// <summary>Short notes at even distances, in all lanes.</summary>
    public static List<NoteData> Notes(int count, float seconds = 0.5f)
    {
        var notes =
            Enumerable.Range(0, count).Select(
                i =>
                    new NoteData
                    {
                        timeAppear = 1 + i * seconds,
                        timeAppearScaleApplied = 1 + i * seconds,
                        noteOrder = i,
                        laneIndex = i * 3 % 4,
                    }).ToList();
        notes[0].noteEvent = 1;
        for (var section = 1; section <= 3; section++) notes[count * section / 3 - 1].noteEvent = 2 * section;
        notes[^1].isLastNote = true;
        return notes;
    }

    /// <summary>What the screen does when the song is loaded.</summary>
    public void Begin()
    {
        Game.PrepareNewGame();
        Board.gameStarted = Board.canTouch = true;
    }

    public void PressStart() => Host.Tap(At(Board.startObj!, 240));

    /// <summary>A point of a note on the screen, this many units above its lower edge.</summary>
    public Vector2 At(NoteBase note, float height) => At(note.Node.Position + new Vector2(InGameUIControllerSyncOp3.tileWidth / 2, height));

    public Vector2 At(Vector2 board) => Board.noteCamera.WorldToScreen(Board.lineRoot.ToWorld(board));

    /// <summary>Steps until the next note's middle is at the line, or so far above it.</summary>
    public NoteBase Await(float above = 0)
    {
        var next = Next;
        Host.Until(() => next.Node.Y + 240 <= Line + above, 20, "The next note");
        return next;
    }

    /// <summary>Plays by fingers or keys until the condition holds: taps each note at the line, and holds long ones.</summary>
    public void PlayUntil(Func<bool> isOver, double seconds = 100, bool usesKeys = false, Func<NoteBase, float>? offset = null)
    {
        for (var frame = 0; !isOver(); frame++)
        {
            if (frame * Host.FrameSeconds > seconds)
                throw new TimeoutException($"The game is not over; it is {Game.gameState} after {Counter.score} points.");
            foreach (var (note, id) in _held.Where(pair => pair.Key is not NoteMultiSyncOp3 { isActive: true }).ToArray()) Lift(note, id,
                usesKeys);
            if (Game.IsRunning)
                foreach (var note in Board.listNoteActive.Where(note => note.IsClickable && note.Node.Y + 240 <= Line).ToArray())
                    Press(note, usesKeys, offset?.Invoke(note) ?? 0);
            Host.Step();
        }
    }

    public void Dispose() => Host.Dispose();

    private void Press(NoteBase note, bool usesKeys, float offset)
    {
        if (!_held.TryAdd(note, _finger + _fingers++ % 40)) return;
        if (usesKeys) Keys.Press(LaneKeys.Chosen[note.indexColumn]);
        else Touches.Begin(_held[note], At(note, 240 + offset));
    }

    private void Lift(NoteBase note, int id, bool usesKeys)
    {
        _held.Remove(note);
        if (usesKeys) Keys.Release(LaneKeys.Chosen[note.indexColumn]);
        else Touches.End(id, Vector2.Zero);
    }
}
