using Starlume.Engine;

namespace Starlume;

/// <summary>The older welcome, which can greet the player with a sequence of fading lines.</summary>
public sealed class OnBoarding : SSController
{
    public UiText lbNameSong = null!;
    public UiText lbNameSong1 = null!;

    /// <summary>The page of the greeting, and the plain one that is shown at first.</summary>
    public Node abObj0 = null!;
    public Node abObj1 = null!;

    /// <summary>Its clip "welcome" is the greeting.</summary>
    public ClipPlayer wellcomeAnm = null!;

    private bool _canPlay = true;

    public override void OnEnable()
    {
        base.OnEnable();
        AnalyticsHelper.LogOnBoarding("Wellcome Scene");
        lbNameSong.Text = lbNameSong1.Text = FirstRun.MainSongs.FirstOrDefault()?.songName ?? "";
        abObj0.Active = false;
        abObj1.Active = true;
        SmoothSwichScene.Instance.Show(false, 0.2f);
    }

    public override void OnKeyBack() => SceneManager.Instance.QuitGame();

    [Bindable]
    public void AbOp0()
    {
        abObj0.Active = true;
        abObj1.Active = false;
        wellcomeAnm.Play("welcome");
    }

    [Bindable]
    public void PlaySong()
    {
        FirstRun.Log("FN Tutorial Play Click");
        if (!_canPlay) return;
        _canPlay = false;
        RuntimePermission.Ensure(Play, static () => FirstRun.Log("FN Permission Start"));
    }

    private void Play()
    {
        if (GlobalService.Instance.CheckConditionPlaySongWithJapan() || FirstRun.MainSongs is not [var song, ..])
        {
            _canPlay = true;
            return;
        }

        FirstRun.Log("FN Permission End");
        FirstRun.OpenGame(song, song.ActionPhase);
        GlobalService.Instance.onBoardingStep = true;
        FirstRun.Log("FN Tutorial Call Move GP");
    }
}
