/*
 * Shows or hides a sign-in button by the player's state and keeps track of a login in progress. A
 * click sets isLoggingIn and starts the login; messages from the bus or the platform's event then
 * lead to UpdateUIState, which clears the flag and sets the visibility again. If the player
 * returns to the game and no answer comes, timeoutLogin clears it instead.
 */
using System.Collections;
using Starlume.Engine;

namespace Starlume;

/// <summary>A sign-in button, shown while the player is not signed in. The template "Accounts/SignInButton" has one.</summary>
public sealed class SignInButtonGroup : Component
{
    public const string FACEBOOK = "Facebook";

    /// <summary>Seconds after the return to the game until an unanswered sign-in counts as abandoned.</summary>
    private const float Patience = 3;

    public Node target = null!;
    public UiText? loginText;
    public UiStates? visualState;

    /// <summary>The buttons only show a state and do nothing.</summary>
    public bool showingLinked;

    [Authored] public Signal OnStatusChanged { get; } = new();
    [Authored] public Signal OnLoginFBClicked { get; } = new();

    public bool isLoggingIn { get; private set; }

    public override void OnEnable()
    {
        // These two messages end a login attempt, so they also raise OnStatusChanged; the ones
        // below just refresh the button.
        foreach (var type in (MessageBusType[])[MessageBusType.FinishGetInfoFacebook, MessageBusType.FacebookLoginFailed])
            this.Listen(type, ReportStatus);
        MessageBusType[] refreshing =
        [
            MessageBusType.LogedintoServer, MessageBusType.LogedOutServer, MessageBusType.LoginParseFailed,
            MessageBusType.LinkAccountChanged, MessageBusType.LanguageChanged,
        ];
        foreach (var type in refreshing) this.Listen(type, UpdateUIState);
        SignInWithAppleHelper.OnLoggedIn += OnLoggedIn;
        // The event is static and would keep calling a disabled button without this.
        UntilDisabled(() => SignInWithAppleHelper.OnLoggedIn -= OnLoggedIn);
        UpdateUIState();
    }

    /// <summary>
    /// The countdown starts on the return to the game, not on the click, so time spent outside does
    /// not count. Stopping the routines first gives each return the full wait and leaves no second
    /// countdown running.
    /// </summary>
    public override void OnAppPause(bool paused)
    {
        if (paused || !isLoggingIn || !IsWorking) return;
        StopAllRoutines();
        StartRoutine(timeoutLogin());
    }

    /// <summary>
    /// Any refresh also ends the pending state, even one caused by a language change.
    /// </summary>
    public void UpdateUIState()
    {
        isLoggingIn = false;
        UpdateText();
        var isOffered = FacebookManager.CanLogin && !PlayerDataService.Instance.IsLoginedFacebook();
        if (isOffered) visualState.IfAlive()?.Set(FACEBOOK);
        target.Active = isOffered;
    }

    public void UpdateText() => loginText.IfAlive()?.SetKey("200");

    [Bindable]
    public void OnSignInFBClick()
    {
        // Offline the click passes this check even if there is nothing to sign in to, so that
        // CheckConnection can tell the player about the connection.
        if (Device.IsOnline && (showingLinked || PlayerDataService.Instance.IsLoginedFacebook())) return;
        OnLoginFBClicked.Raise();
        if (!CheckConnection()) return;
        // Set before the call, so a failure announced during it can clear the flag again.
        isLoggingIn = true;
        GlobalService.Instance.LoginFacebook();
    }

    /// <summary>Waits for the platform's sign-in, which the platform itself starts.</summary>
    [Bindable]
    public void OnSignInAppleClick()
    {
        if (!CheckConnection() || showingLinked) return;
        isLoggingIn = true;
        GlobalService.Instance.LoadingScreen(true);
    }

    [Bindable]
    public void OnLinkAppleClick() => ViewFramework.OpenPopup(nameof(LinkAccountPopup));

    public void GetCredentialState() => SignInWithAppleHelper.Instance.CheckCredentialState();

    /// <summary>
    /// The argument is just logged; the button's state is read afresh from the profile.
    /// </summary>
    public void OnLoggedIn(bool isLoggedIn)
    {
        LogV2.Log("[Apple] SignInWithAppleButton: " + isLoggedIn);
        GlobalService.Instance.LoadingScreen(false);
        ReportStatus();
    }

    private static bool CheckConnection()
    {
        if (!Device.IsOnline) SocialSignIn.ShowFailure(Localization.Get("849"));
        return Device.IsOnline;
    }

    private void ReportStatus()
    {
        UpdateUIState();
        OnStatusChanged.Raise();
    }

    /// <summary>
    /// Waits frame by frame until the login is answered or the patience runs out: at half a second
    /// per frame, six frames make up the 3 seconds. It refreshes the button without raising
    /// OnStatusChanged.
    /// </summary>
    private IEnumerator timeoutLogin()
    {
        for (var waited = 0f; isLoggingIn && waited < Patience; waited += Clock.RealDelta) yield return null;
        UpdateUIState();
    }
}
