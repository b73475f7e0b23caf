using Starlume.Engine;

namespace Starlume;

/// <summary>The welcome as a little scene: once it has played, a click on any of its objects starts the first song.</summary>
public sealed class OnboardingVideo : Component
{
    private const string From = "onboardingVideo";
    private const float SceneSeconds = 6;

    public Camera onboardingCamera = null!;

    /// <summary>Calls for the click, once it counts.</summary>
    public Node onboarding = null!;

    private bool _canPlay = true;

    public bool isCanPlay { get; private set; }

    public override void OnStart()
    {
        AnalyticsHelper.LogOnBoarding("New Onboarding");
        Tween.Call(this, SceneSeconds, () => onboarding.Active = isCanPlay = true);
    }

    public override void OnFrame()
    {
        if (!isCanPlay || Overlays.Any) return;
        if (Keys.WentDown("Return") || Keys.WentDown("Space")) PlaySong();
        foreach (var touch in Touches.All)
            if (touch.Phase == TouchPhase.Began && onboardingCamera.HitTest(touch.Position).Alive()) PlaySong();
    }

    private void PlaySong()
    {
        FirstRun.Log("FN Tutorial Play Click", From);
        if (!_canPlay || FirstRun.MainSongs is not [var song, ..]) return;
        _canPlay = false;
        RuntimePermission.Ensure(Play, static () => FirstRun.Log("FN Permission Start", From));

        void Play()
        {
            FirstRun.OpenGame(song, "STAGENEW");
            FirstRun.Log("FN Permission End", From);
        }
    }
}
