using Starlume.Engine;

namespace Starlume;

/// <summary>The panel with which a trial ends.</summary>
[AuthoredRecord]
public sealed class TrialUI
{
    public int id;
    public TrialContent? trialContent;
}

/// <summary>
/// The trial of a song pack on the play screen, inactive until one starts. Its time or a loss ends it with the pack's offer.
/// </summary>
public sealed class TrialThemesCtrl : PackTrial
{
    public GamePlaySceneController gamePlay = null!;
    public TrialUI dic_themes = new();

    /// <summary>In seconds of the song.</summary>
    public float trialTime = 30;

    /// <summary>The trial is over, and the pack's offer is open or on its way.</summary>
    public bool HasEnded { get; private set; }

    private GamePlayCore Game => gamePlay.coreGamePlay;

    public override void OnEnable()
    {
        base.OnEnable();
        UntilDisabled(UnregisterEvent);
    }

    public void ActiveTrialTheme()
    {
        Node.Active = true;
        dataPack = PackOfCurrentSong;
        // A table that leaves the time out must not end the trial at the first tile.
        if (dataPack is { trialTime: > 0 }) trialTime = dataPack.trialTime;
        RegisterEvent();
        LoadTrialImage();
    }

    public void RegisterEvent()
    {
        UnregisterEvent();
        Game.OnTileHit_Completed += OntileCompleted;
        GamePlayLoseLogic.OnGameLose += OnLose;
    }

    public void UnregisterEvent()
    {
        Game.OnTileHit_Completed -= OntileCompleted;
        GamePlayLoseLogic.OnGameLose -= OnLose;
    }

    public void LoadTrialImage()
    {
        var address = PlaylistCover.AddressOf(dataPack?.trialimage ?? "");
        if (address.Length > 0 && !BuiltIn.Has(address)) LoadWebImage.PreloadImage(address, null);
    }

    public void OntileCompleted(TileBase tile)
    {
        if (tile.noteData.timeAppear < trialTime) return;
        Game.EndTrialTheme();
        Game.FadeOutMusicAndForcePause();
        End();
    }

    public void OnLose()
    {
        Game.HideShieldGameplay();
        Game.ForcePause();
        End();
    }

    public void LoadTrialBaner()
    {
        if (dataPack != null) LogShown(dataPack);
        if (dataPack != null && dic_themes.trialContent.IfAlive() is { } panel) panel.ShowTrialStep(dataPack);
        else ReturnSongList();
    }

    protected override void OpenSongList() => SceneManager.Instance.OpenScene(Scenes.MergeSceneUI_3);

    protected override void OnDelivered(ConfigSongPackItem pack)
    {
        base.OnDelivered(pack);
        AnalyticsHelper.LogNormalAnalyticMultipleKeyValue("album_purchased", ["for", "trial", "album", pack.albumName]);
    }

    private void End()
    {
        HasEnded = true;
        UnregisterEvent();
        if (gamePlay.GetCurTheme().IfAlive() is { } theme) theme.ShowBlurBG(WhileEnabled(LoadTrialBaner));
        else LoadTrialBaner();
    }
}
