using Starlume.Engine;

namespace Starlume;

/// <summary>Offers the sign-ins that the player has not used yet.</summary>
public sealed class LinkAccountPopup : StateView
{
    /// <summary>State 0: no sign-in yet; 1: signed in with the social account; 2: with the platform's.</summary>
    public UiStates buttonVS = null!;

    /// <summary>Usable only where the platform has a sign-in of its own.</summary>
    public UiGroup platformButton = null!;

    private bool _isLoggingIn;

    public override void OnEnable()
    {
        SignInWithAppleHelper.OnLoggedIn += OnLoggedIn;
        UntilDisabled(() => SignInWithAppleHelper.OnLoggedIn -= OnLoggedIn);
    }

    public override void OnSet(object? data) => OnLoggedIn(false);

    public void OnLoggedIn(bool isLoggedIn)
    {
        _isLoggingIn = false;
        var platform = SignInWithAppleHelper.Instance;
        var isSocial = PlayerDataService.Instance.IsLoginedFacebook();
        buttonVS.Node.Active = !(isSocial && platform.IsLoggedIn());
        buttonVS.Set(isSocial ? 1 : platform.IsLoggedIn() ? 2 : 0);
        platformButton.Interactable = platform.IsActive();
        platformButton.Alpha = platform.IsActive() ? 1 : 0.5f;
    }

    [Bindable]
    public void OnFacebookClick()
    {
        if (_isLoggingIn || PlayerDataService.Instance.IsLoginedFacebook()) return;
        AnalyticsHelper.LogFBLoginClick("setting");
        _isLoggingIn = true;
        Close();
        GlobalService.Instance.LoginFacebook();
    }

    [Bindable]
    public void OnAppleClick()
    {
        _isLoggingIn = false;
        OnSignInAppleClick();
    }

    /// <summary>Waits for the platform's sign-in, which the platform itself starts.</summary>
    public void OnSignInAppleClick()
    {
        if (_isLoggingIn) return;
        _isLoggingIn = true;
        GlobalService.Instance.LoadingScreen(true);
        Close();
    }

    [Bindable]
    public void OnClose() => Close();
}
