/*
 * Switches the game between normal and kid mode from the top bar and starts the introduction to
 * kid mode. A change of the toggle either switches at once or, when the guard is on in kid mode,
 * asks for the PIN first; the answer comes back through the static event of DevicePasscode. The
 * introduction begins with a question about a PIN and goes on to the name step of the profile
 * screen. The stored preference decides the mode, and the toggle only shows it.
 */
using System.Collections;
using Starlume.Engine;
using Zelltone.Playlist.UI;
using static Starlume.KidModeEventTracking;

namespace Starlume;

/// <summary>
/// The top bar's kid-mode control: the switch or the offer, the child's picture and name, and the first question for a PIN.
/// </summary>
public sealed class KidModeController : Component
{
    public const string PREF_KID_MODE = ABTestManager.KidModeKey;
    public const string PREF_IS_KID_MODE_ONBOARDING = "PREF_IS_KID_MODE_ONBOARDING";
    public const string PREF_IS_KID_MODE_USE_PASSCODE = DevicePasscode.GuardKey;

    private const float MessageDelay = 0.5f;

    public UiToggle toggle = null!;
    public Node normalModeText = null!;
    public Node kidModeText = null!;
    public Node kidModeButton = null!;
    public LoadWebImage? kidModeAvatar;
    public UiText? kidModeName;

    private static bool IsIntroduced => Prefs.GetInt(PREF_IS_KID_MODE_ONBOARDING) > 0;

    /// <summary>
    /// Does nothing once the profile screen has been opened, since that sets the preference behind
    /// IsIntroduced.
    /// </summary>
    public static void HandleShowAuthentication()
    {
        if (IsIntroduced) return;
        // The parent has chosen a PIN in the settings already.
        if (DevicePasscode.IsGuardOn)
        {
            HandleNotUsePasscode();
            return;
        }

        LogPasswordPermissionShown(Location.intro);
        var question = Notice("1290", MessagePopupType.YesNo);
        question.showClose = false;
        // OnYes only notes the answer and OnClose acts on it, so each way of closing leads to
        // exactly one next step.
        var wantsPin = false;
        question.OnYes = () => wantsPin = true;
        // Escape counts as no.
        question.OnClose = () => (wantsPin ? HandleUsePasscode : (Action)RejectPasscode)();
        SceneManager.Instance.OpenPopup(Scenes.MessagePopup, question);
    }

    public static void HandleUsePasscode() => DevicePasscode.EvaluatePolicy();

    public static void HandleNotUsePasscode() => OpenProfile(KidModeProfilePopupState.OnboardingName);

    /// <summary>
    /// Callers run it on the SceneManager, so the wait does not depend on this control. Closing the
    /// notice goes on to the name step.
    /// </summary>
    public static IEnumerator C_ShowMessagePopup(string key)
    {
        yield return Wait.Seconds(MessageDelay);
        // The player may have left kid mode again meanwhile, or opened the profile.
        if (!ABTestManager.Instance.IsInKidMode || IsIntroduced) yield break;
        var notice = Notice(key);
        notice.OnClose = HandleNotUsePasscode;
        SceneManager.Instance.OpenPopup(Scenes.MessagePopup, notice);
    }

    /// <summary>Logs the outcome of setting a PIN and, on success, turns the guard on and returns true.</summary>
    internal static bool AcceptPasscode(string result, Location location)
    {
        var isAccepted = result == DevicePasscode.SUCCESS;
        LogPasswordPermissionAccept(location, isAccepted ? "TRUE" : "FALSE");
        if (!isAccepted) return false;
        DevicePasscode.IsGuardOn = true;
        ToastMessage.Instance.ShowText(Localization.Get("1312"));
        return true;
    }

    internal static MessagePopupData Notice(string key, MessagePopupType type = MessagePopupType.Ok) =>
        new() { type = type, title = Localization.Get("325"), content = Localization.Get(key) };

    public override void OnEnable()
    {
        this.Listen<string>(MessageBusType.OnSetKidModeAvatar, OnSetKidModeAvatar);
        this.Listen<string>(MessageBusType.OnSetKidModeName, OnSetKidModeName);
        this.Listen(MessageBusType.SwitchGameMode, Refresh);
        this.Listen(MessageBusType.ProductPurchased, Refresh);
        Listen(toggle.Changed, OnToggleValueChanged);
        DevicePasscode.onEvaluatePolicyFinished += OnEvaluatePolicyFinished;
        // The event is static, so without this each new enabling would add a further handler and
        // an old control would be kept in memory.
        UntilDisabled(() => DevicePasscode.onEvaluatePolicyFinished -= OnEvaluatePolicyFinished);
        Refresh();
    }

    public void Refresh()
    {
        var isOwned = PlayerDataService.Instance.IsBoughtKidMode;
        kidModeButton.Active = !isOwned;
        toggle.Node.Active = isOwned;
        // Set without notifying, or the refresh itself would run OnToggleValueChanged and switch
        // the mode.
        toggle.SetWithoutNotify(ABTestManager.Instance.IsInKidMode);
        if (toggle.IsOn) SetKidModeAvatarName();
        HandleToggleUI();
    }

    public void OnToggleValueChanged()
    {
        if (ABTestManager.Instance.IsInKidMode && DevicePasscode.IsGuardOn)
        {
            // The tap has already moved the toggle; it goes back to on until the PIN is confirmed,
            // and OnEvaluatePolicyFinished then does the switch.
            toggle.SetWithoutNotify(true);
            DevicePasscode.EvaluatePolicy();
        }
        else
        {
            DoSwitchMode();
        }
    }

    [Bindable]
    public void ButtonKidModeAvatar_OnClick() => OpenProfile(KidModeProfilePopupState.ProfileSettings);

    [Bindable]
    public void ButtonIAPKidMode_OnClick() =>
        SceneManager.Instance.OpenPopup(Scenes.KidModeSubscriptionPopup, new DataOnLoad("", "") { placement = "kid_home" });

    public void OnSetKidModeAvatar(string? url) => kidModeAvatar.IfAlive()?.ForceUpdateImgUrl(url ?? "");

    public void OnSetKidModeName(string? name) => kidModeName.IfAlive()?.Text = name ?? "";

    public void OnEvaluatePolicyFinished(string message)
    {
        if (!ABTestManager.Instance.IsInKidMode) return;
        // With no guard and no introduction yet, the PIN was being set up, so success turns the
        // guard on and goes to the name step. A cancel shows a notice first, which leads to the
        // same step.
        if (!IsIntroduced && !DevicePasscode.IsGuardOn)
        {
            if (AcceptPasscode(message, Location.intro)) OpenProfile(KidModeProfilePopupState.OnboardingName);
            else if (message.Contains(DevicePasscode.CANCELED)) SceneManager.Instance.StartRoutine(C_ShowMessagePopup("1315"));
        }
        else if (DevicePasscode.IsGuardOn && ViewFramework.CurrentScreen != nameof(Scenes.KidModeProfilePopup))
        {
            // Here the PIN was asked for in order to leave. On the profile screen the same event
            // answers that screen's own request, and a success there must not switch the mode. A
            // guard without a stored PIN is turned off and the switch goes ahead, as there is no
            // PIN to confirm.
            if (message.Contains(DevicePasscode.PASSCODE_NOT_SET)) DevicePasscode.IsGuardOn = false;
            if (message == DevicePasscode.SUCCESS || !DevicePasscode.IsGuardOn) DoSwitchMode();
        }
    }

    private static void OpenProfile(KidModeProfilePopupState state) =>
        SceneManager.Instance.OpenScreen(Scenes.KidModeProfilePopup, new KidModeProfilePopupData { state = state });

    private static void RejectPasscode()
    {
        LogPasswordPermissionReject(Location.intro);
        LogIntructPasswordPopupShown();
        SceneManager.Instance.StartRoutine(C_ShowMessagePopup("1291"));
    }

    private void DoSwitchMode()
    {
        // The direction comes from the preference, not from the toggle, which may have been put
        // back to on. It is read before the new value is written below.
        var isEntering = Prefs.GetInt(PREF_KID_MODE) == 0;
        toggle.SetWithoutNotify(isEntering);
        HandleToggleUI();
        if (isEntering) LogKidModeActivate();
        else LogKidModeDeactivate();
        Prefs.SetInt(PREF_KID_MODE, isEntering ? 1 : 0);
        Prefs.Save();
        SceneManager.Instance.OpenScreen(Scenes.SwitchModePopup);
    }

    private void HandleToggleUI()
    {
        normalModeText.Active = !toggle.IsOn;
        kidModeText.Active = toggle.IsOn;
    }

    private void SetKidModeAvatarName()
    {
        var avatars = ConfigManager.Instance.configKidModeAvatar?.GetAvatars() ?? [];
        var profile = PlayerDataService.Instance.GetPlayerData();
        // An id below 1 counts as no choice; the first picture is then written to the profile, not
        // just shown.
        if (avatars.Count > 0 && profile.kidModeAvatarId < 1) profile.kidModeAvatarId = avatars[0].id;
        OnSetKidModeAvatar(avatars.Find(avatar => avatar.id == profile.kidModeAvatarId)?.square_cover);
        OnSetKidModeName(avatars.Count > 0 ? profile.kidProfileName : "");
    }
}
