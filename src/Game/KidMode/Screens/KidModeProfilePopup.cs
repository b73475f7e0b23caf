/*
 * Lets a child choose a name and a picture and keeps both in the profile. OnSet loads the pictures
 * and opens one of three states; the introduction goes from the name to the picture, while the
 * settings state is for later changes. A name reaches the profile only after TakeName has checked
 * it, whereas a picture is stored as soon as it is the current one. Both changes are announced, so
 * that the top bar can follow, and the profile is saved once the screen has hidden.
 */
using System.Collections;
using Starlume.Engine;
using static Starlume.KidModeEventTracking;
using static Starlume.KidModeProfilePopupState;

namespace Starlume;

/// <summary>
/// The child's name and picture: asked one after the other the first time, later one screen with the PIN and the settings.
/// </summary>
public sealed class KidModeProfilePopup : StateView
{
    /// <summary>
    /// Both limits are themselves allowed, and blanks around the name do not count: two letters
    /// between spaces have length 2.
    /// </summary>
    private const int ShortestName = 2;
    private const int LongestName = 12;
    private const float ErrorPause = 0.5f;

    /// <summary>One state for each <see cref="KidModeProfilePopupState"/>.</summary>
    public UiStates vs = null!;

    /// <summary>Copied for each avatar.</summary>
    public UiToggle entry = null!;
    public LoadWebImage avatarImage = null!;
    public UiInput kidName = null!;
    public Node buttonSetupPassword = null!;
    public KidModeSettingPopup settingPopup = null!;

    private List<ConfigKidModeAvatarModel> _avatars = [];
    private ConfigKidModeAvatarModel? _avatar;
    private KidModeProfilePopupState _state;
    private bool _isErrorShown;

    private static PlayerDataModel Profile => PlayerDataService.Instance.GetPlayerData();

    /// <summary>Returns the key of what is wrong with a name, or null.</summary>
    public static string? CheckValidName(string name) => name.Trim() switch
    {
        var text when BadWordFilterService.IsContainsBadWords(text) => "1282",
        "" => "1283",
        { Length: < ShortestName or > LongestName } => "1284",
        _ => null,
    };

    public override void OnEnable()
    {
        this.Listen(MessageBusType.UserProfileClose, Close);
        DevicePasscode.onEvaluatePolicyFinished += OnEvaluatePolicyFinished;
        UntilDisabled(() => DevicePasscode.onEvaluatePolicyFinished -= OnEvaluatePolicyFinished);
    }

    public override void OnSet(object? data)
    {
        // No data, as when the test row opens the screen, means the settings state, whose value is
        // 0.
        var given = data as KidModeProfilePopupData ?? new();
        // Marks the introduction as begun, so the question for a PIN is not put again;
        // ButtonBack_OnClick may take this back.
        Prefs.SetInt(KidModeController.PREF_IS_KID_MODE_ONBOARDING, 1);
        Prefs.Save();
        _avatars = ConfigManager.Instance.configKidModeAvatar?.GetAvatars() ?? [];
        _avatar = _avatars.Find(avatar => avatar.id == Profile.kidModeAvatarId) ?? _avatars.FirstOrDefault();
        kidName.SetWithoutNotify(Profile.kidProfileName);
        GenerateAvatarToggles();
        // Runs even if nothing was picked, so the fallback to the first picture is written to the
        // profile too.
        SetCurrentAvatar();
        ShowState(given.state);
        if (given.showSetting) settingPopup.Show();
    }

    public override void OnAfterShow()
    {
        // The field takes the focus only after the screen is shown, and only at the step that asks
        // for a name.
        if (_state == OnboardingName) ButtonEdit_OnClick();
    }

    public override void OnAfterHide() => PlayerDataService.Instance.ForceSave(true);

    public override void OnKeyBack()
    {
        if (settingPopup.Node.Active) settingPopup.ButtonBack_OnClick();
        else ButtonBack_OnClick();
    }

    /// <summary>During the introduction a step back: from the picture to the name, and from the name out of kid mode.</summary>
    [Bindable]
    public void ButtonBack_OnClick()
    {
        switch (_state)
        {
            case OnboardingAvatar:
                ShowState(OnboardingName);
                ButtonEdit_OnClick();
                break;
            case OnboardingName:
                // The next visit asks again, unless a PIN is set: its question would lead out.
                if (!DevicePasscode.IsGuardOn) Prefs.SetInt(KidModeController.PREF_IS_KID_MODE_ONBOARDING, 0);
                Close();
                // Close comes first, as the control ignores a PIN's outcome while this screen is
                // the current one. With the guard on it asks for the PIN, else it switches at
                // once.
                SceneTree.Find<KidModeController>()?.OnToggleValueChanged();
                break;
            // A game that was closed during the introduction has no name yet, which must not hold the child here.
            case ProfileSettings when kidName.Text == Profile.kidProfileName:
                Close();
                break;
            default:
                // Reached in the settings state when the field differs from the stored name; the
                // text must then pass the check.
                ButtonClose_OnClick();
                break;
        }
    }

    [Bindable]
    public void ButtonClose_OnClick()
    {
        // Escape reaches the popup while the name is still being written; ending that stores it.
        kidName.Unfocus();
        if (CheckValidName(kidName.Text) is { } error) ShowMessagePopup(error, isAboutName: true);
        else Close();
    }

    [Bindable]
    public void ButtonDone_OnClick()
    {
        if (_state == OnboardingAvatar)
        {
            // The picture is in the profile already; only the logging waited for this tap, so
            // pictures that were just tried do not count.
            LogAvatar();
            Close();
        }
        else if (_state == OnboardingName && TakeName(Location.intro))
        {
            ShowState(OnboardingAvatar);
            PlayerDataService.Instance.ForceSave(true);
        }
    }

    [Bindable]
    public void ButtonEdit_OnClick()
    {
        kidName.Interactable = true;
        kidName.Focus();
    }

    [Bindable]
    public void InputField_EndEdit()
    {
        // During the introduction ButtonDone_OnClick takes the name instead. An edit that ends
        // because the screen closes or the world stops is ignored.
        if (_state != ProfileSettings || !IsOpen || !World.IsRunning) return;
        TakeName(Location.profile);
        // Locked until the next edit; after a wrong name AfterError opens the field again.
        kidName.Interactable = false;
    }

    [Bindable]
    public void ButtonSetupPassword_OnClick() => DevicePasscode.EvaluatePolicy();

    [Bindable]
    public void ButtonSettings_OnClick() => settingPopup.Show();

    public void OnEvaluatePolicyFinished(string message)
    {
        KidModeController.AcceptPasscode(message, Location.profile);
        if (message.Contains(DevicePasscode.CANCELED)) ShowMessagePopup("1292", isAboutName: false);
        ShowPasscodeOffer();
    }

    private void ShowState(KidModeProfilePopupState state)
    {
        _state = state;
        // The enum's numbers are the indexes of the states, so the order of both must match.
        vs.Set((int)state, animated: false);
        kidName.Interactable = state == OnboardingName;
        if (state == OnboardingAvatar) kidName.Unfocus();
        ShowPasscodeOffer();
    }

    /// <summary>A child must not choose the PIN that would lock the parent out.</summary>
    private void ShowPasscodeOffer() =>
        buttonSetupPassword.Active = _state == ProfileSettings && DevicePasscode.HasPin && !DevicePasscode.IsGuardOn;

    private void GenerateAvatarToggles()
    {
        foreach (var avatar in _avatars)
        {
            var node = entry.Node.Copy(entry.Node.Parent);
            node.Name = avatar.name;
            node.Active = true;
            node.GetInChildren<LoadWebImage>(includeInactive: true)!.ForceUpdateImgUrl(avatar.square_cover);
            var toggle = node.Need<UiToggle>();
            // Set before the handler is added and without notifying, so that building the list
            // neither stores nor logs a choice.
            toggle.SetWithoutNotify(avatar == _avatar);
            toggle.Changed.Add(isOn => Avatar_OnToggle(avatar, isOn));
        }
    }

    private void Avatar_OnToggle(ConfigKidModeAvatarModel avatar, bool isOn)
    {
        if (!isOn) return;
        _avatar = avatar;
        SetCurrentAvatar();
        if (_state == ProfileSettings) LogAvatar();
    }

    private void SetCurrentAvatar()
    {
        if (_avatar == null) return;
        avatarImage.ForceUpdateImgUrl(_avatar.square_cover);
        Profile.kidModeAvatarId = _avatar.id;
        MessageBus.Annouce(new Message(MessageBusType.OnSetKidModeAvatar, _avatar.square_cover));
    }

    private void LogAvatar()
    {
        if (_avatar != null) LogAvatarChosen(_avatar.id, _avatar.position);
    }

    /// <summary>Stores the field's text and returns true, or says what is wrong with it.</summary>
    private bool TakeName(Location location)
    {
        if (CheckValidName(kidName.Text) is { } error)
        {
            LogCreateNameInvalid(kidName.Text, location);
            ShowMessagePopup(error, isAboutName: true);
            return false;
        }

        LogCreateNameSuccess(kidName.Text, location);
        Profile.kidProfileName = kidName.Text;
        MessageBus.Annouce(new Message(MessageBusType.OnSetKidModeName, kidName.Text));
        return true;
    }

    private void ShowMessagePopup(string key, bool isAboutName)
    {
        // ButtonClose_OnClick can ask twice: Unfocus ends the edit, whose check fails, and then
        // the same text is checked again. The flag lets only the first message through.
        if (_isErrorShown) return;
        _isErrorShown = true;
        var notice = KidModeController.Notice(key);
        // The screen may be gone by the time the notice closes.
        notice.OnClose = () => this.IfAlive()?.StartRoutine(AfterError(isAboutName));
        SceneManager.Instance.OpenPopup(Scenes.MessagePopup, notice);
    }

    private IEnumerator AfterError(bool isAboutName)
    {
        if (isAboutName)
        {
            // The rejected text gives way to the last stored name, which may be empty, and the
            // field opens for another try.
            kidName.SetWithoutNotify(Profile.kidProfileName);
            ButtonEdit_OnClick();
        }

        // The flag stays up a little longer, so a message asked for within this half second is
        // dropped.
        yield return Wait.Seconds(ErrorPause);
        _isErrorShown = false;
    }
}
