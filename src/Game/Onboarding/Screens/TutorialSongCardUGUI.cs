/*
 * Lets a song card of the first run start the game by itself. Its events tell the list behind it
 * to stop the previews and report the start, and Play then records the choice and opens the game
 * scene.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>A song that a new player may choose as the first one. It is never locked.</summary>
public sealed class TutorialSongCardUGUI : SongCardUGUI
{
    public UiImage songCardBG = null!;

    /// <summary>Raised before the card starts the game.</summary>
    public event Action? OnPlayClick;
    public event Action? OnPlayPreview;
    public event Action? OnPausePreview;

    protected override SongOffer Offer => new(SongAccess.Play, 0);

    /// <summary>
    /// The playing state is read before the base method runs, so the event reflects what the tap
    /// found.
    /// </summary>
    [Bindable]
    public override void OnPreview()
    {
        (PlaySongPreviewManager.Instance.IsSongPlaying(Model.id, Model.qvnID) ? OnPausePreview : OnPlayPreview)?.Invoke();
        base.OnPreview();
    }

    protected override void Play()
    {
        OnPlayClick?.Invoke();
        var session = GlobalService.Instance;
        // A true result ends the tap before the choice is stored or the scene opened.
        if (session.CheckConditionPlaySongWithJapan()) return;
        PlaySongPreviewManager.Instance.Reset();
        session.detailedSongLocation = session.GetDetailSongLoc(tempPos, from);
        FirstRun.ChooseSong(Model, Model.ActionPhase);
        PlayerDataService.Instance.GetPlayerData().SetUnlockMethod(Model, UNLOCK_METHOD.NORMAL, "");
        AnalyticsHelper.LogSongClick(Model);
        FirstRun.RecordFirstSong(Model);
        // Opened last, when the chosen song and its records are in place.
        SceneManager.Instance.OpenScene(Scenes.GamePlay);
    }
}
