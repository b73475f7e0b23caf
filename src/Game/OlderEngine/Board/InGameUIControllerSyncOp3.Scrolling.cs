using System.Collections;
using System.Numerics;
using Starlume.Engine;
using static Starlume.DororIduduzizuGamePlaySyncOp3;

namespace Starlume;

/// <summary>The view climbs, notes that have gone by are used again, and the song begins anew after its last note.</summary>
public partial class InGameUIControllerSyncOp3
{
    /// <summary>Notes that can be taken off the board in one frame.</summary>
    private const int MostResets = 4;

    /// <summary>Seconds of a trial when its pack names none.</summary>
    private const float UsualTrial = 30;

    private readonly NoteBase?[] listCanReset = new NoteBase?[MostResets];
    private float trialTime = -1;
    private double lastUpdateSync;

    /// <summary>How far the view has moved in this frame.</summary>
    public Vector2 cacheDeltaMove { get; private set; }

    /// <param name="delta">Seconds.</param>
    public void MoveCamera(float delta)
    {
        cacheDeltaMove = new Vector2(0, Data.CameraSpeed * delta);
        noteCamera.Node.Position += cacheDeltaMove;
    }

    /// <summary>The lower right corner of the screen on the board.</summary>
    public Vector2 GetBottomPosition() => lineRoot.ToLocal(noteCamera.ViewportToWorld(new Vector2(1, 0)));

    /// <summary>The height of the screen's upper edge on the board.</summary>
    public float GetTopPositionY() => lineRoot.ToLocal(noteCamera.ViewportToWorld(Vector2.One)).Y;

    /// <summary>Looks whether a note has gone by unpressed, which loses the game. Where notes press themselves, they do it here.</summary>
    public bool CheckGameOver(Vector2 vecBottom)
    {
        for (var i = 0; i < listNoteActive.Count; i++)
        {
            var note = listNoteActive[i];
            if (!note.Alive())
            {
                listNoteActive.RemoveAt(i--);
                continue;
            }

            if (note.GetFinish()) continue;
            if (vecBottom.Y <= note.GetTopHeightForPass()) return false;
            if (!IsAutomatic)
            {
                gameplay.ChangeStatusToGameOver();
                StartRoutine(RoutineGameOverByMissing(note));
                return true;
            }

            if (!dicTouchCover.TryGetValue(0, out var touch)) return false;
            note.Press(touch, Other, noteCamera);
            (note as NoteMultiSyncOp3)?.OnShowUIWhenPress(Vector2.Zero);
        }

        return false;
    }

    public void CheckNoteFinished(Vector2 vecBottom)
    {
        var count = 0;
        for (var i = 0; i < listNoteActive.Count; i++)
        {
            var note = listNoteActive[i];
            if (!note.Alive())
            {
                listNoteActive.RemoveAt(i--);
                continue;
            }

            if (!note.GetFinish()) continue;
            if (count == MostResets || vecBottom.Y <= note.GetTopHeightForReset()) break;
            listCanReset[count++] = note;
            if (note.data.noteEvent >= EndOfSong && !note.isSilentNote) StartRoutine(waitForLoopGame());
        }

        resetNoteToPool();
    }

    /// <summary>Each note that leaves the board is followed by a new one; a pair by one.</summary>
    public void resetNoteToPool()
    {
        for (var i = 0; i < listCanReset.Length; i++)
        {
            if (listCanReset[i] is not { } note) continue;
            listCanReset[i] = null;
            var isSilent = note.isSilentNote;
            listNoteActive.Remove(note);
            PushToPool(note);
            if (!isSilent) gameplay.GenerateNextTile2();
        }
    }

    /// <summary>Puts the song back to its start, for the first note of the next loop.</summary>
    public void ResetForNewLoop()
    {
        LogV2.Log("ResetForNewLoop");
        tileOderSync = 0;
        Data.Speed = GlobalService.Instance.CurrentSongPlay?.GetSpeedinGameTrack(Data.InGameTrack) ?? 1;
        StarlumeNativeAudio.Instance.PlayMuteAtStart();
        StarlumeNativeAudio.Instance.SetPlayingSpeed(Data.Speed);
        ResetPosContinue();
    }

    /// <summary>Puts the notes back to their own places. The view goes with the next one, which keeps its place on the screen.</summary>
    public void ResetPosContinue()
    {
        noteCamera.Node.Y += ResetPosListNotes() * scale;
        // The player may have put on a headset meanwhile.
        _soundDelay = Headset.Delay;
    }

    /// <summary>Returns how far the next note has moved.</summary>
    public float ResetPosListNotes()
    {
        var shift = GetLastNoteCanTouch() is { } next ? next.posNative.Y - next.Node.Y : 0;
        distanTouchFalse = 0;
        foreach (var note in listNoteActive)
        {
            note.isNotSyncNote = false;
            note.distanTouchFalse = 0;
            note.Node.Y = note.posNative.Y;
        }

        return shift;
    }

    /// <summary>The pack's offer takes over from a trial whose time is up.</summary>
    public void EffectStopTrialThemes()
    {
        const float scoreFade = 0.5f;
        canTouch = false;
        gameplay.CurrentState = GameState.GameOver;
        if (gameplay.uiCamera.Alive()) gameplay.uiCamera.Active = false;
        gameplay.scoreDisplay.IfAlive()?.FadeOutScore(scoreFade);
        lineRoot.Active = false;
        if (Data.currentThemes is ActionPhaseBGMainGameController theme) theme.EffectShowBlurBG(ShowOffer);
        else ShowOffer();
        FadeOutSound();
    }

    /// <summary>Notes the time of the last progress in a battle.</summary>
    public void OnlineProgress()
    {
        if (IsOnline && Clock.RealTime - lastUpdateSync >= Config.TIME_SYNC_LIMIT) lastUpdateSync = Clock.RealTime;
    }

    private void ShowOffer() => packUI.IfAlive()?.ShowUIPack();

    private void CheckTrial()
    {
        var session = GlobalService.Instance;
        if (session.PlayMode != GAME_PLAY_MODE.TRIALTHEMES) return;
        if (trialTime <= 0)
        {
            var pack = session.CurrentSongPlay is { } song
                ? ConfigManager.Instance.configSongPack?.GetPackContanSongId(song.GetCorrectSongId()) : null;
            trialTime = pack is { trialTime: > 0 } ? pack.trialTime : UsualTrial;
        }

        if (Data.timeInGamePlay >= trialTime) EffectStopTrialThemes();
    }

    private IEnumerator waitForLoopGame()
    {
        const float beforeReset = 0.2f, afterReset = 1.5f;
        gameplay.PauseGame();
        yield return Wait.Seconds(beforeReset);
        ResetForNewLoop();
        yield return Wait.Seconds(afterReset);
        while (isAsking) yield return null;
        // Unless the game was minimised meanwhile and waits for a tap.
        if (gameplay.gameState == GameState.Paused) gameplay.StartGame();
    }
}
