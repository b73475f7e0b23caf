using System.Globalization;
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// Asks for the name of a new room, for the number of one to join, or for a password. Members give their rooms a password freely;
/// others can do so for a video, a number of times each day.
/// </summary>
public sealed class JoinAndCreateController : SSController
{
    public const string FROM_SCENE = "online";
    public const string STATE = "unlimit_password";

    private const char SEPERATOR = '|';
    private const char NULL_CHAR = '\0';
    private const float PauseSeconds = 3;
    private const string OnboardingKey = "new.onboarding.privateroom4";

    /// <summary>The name of a room, and its number when joining.</summary>
    public UiDropDown dropDownInputName = null!;
    public UiInput inputName = null!;
    public UiInput inputPassword = null!;
    public UiText lbAction = null!;
    public UiText lbTitle = null!;

    /// <summary>The hints in the empty fields.</summary>
    public UiText lbTips = null!;
    public UiText lbTipPass = null!;
    public UiText titleNameTxt = null!;
    public UiText titlePassTxt = null!;
    public UiText freeBenefitTxt = null!;

    /// <summary>0 without a password, 1 with one, 2 with nothing else.</summary>
    public UiStates stateUI = null!;

    /// <summary>Lies over the password field while the player may not use it, and leads to what opens it.</summary>
    public Node passwordGate = null!;
    public Node rwAdsImg = null!;
    public Node vipBenefitBtn = null!;

    private RequestJoinAndCreate? req;
    private bool shouldClick = true;
    private bool showAdsIcon;

    /// <summary>A video was watched for the password of this room.</summary>
    private bool okToEnterPass;

    public enum TYPE { CREATE, JOIN, INPUT_PASS }

    private static bool HasPasswords => AbtestController.Instance.GetOptionAb(ABName.AB_PASSWORD_ONLINE_FOR_VIP) >= 0;

    private bool CanSetPassword => req?.type != TYPE.CREATE || BattleOffer.IsMember || okToEnterPass;

    public override void OnEnable()
    {
        base.OnEnable();
        this.Listen(MessageBusType.RoomPasswordDay, completeAd);
        this.Listen(MessageBusType.ProductPurchased, OnProductPurchased);
        FillRoomNames();
    }

    public override void OnDisable() => shouldClick = true;

    public override void OnSet(object? data)
    {
        req = data as RequestJoinAndCreate;
        if (req == null)
        {
            OnClose();
            return;
        }

        okToEnterPass = false;
        showAdsIcon = BattleOffer.IsOn && !BattleOffer.IsMember && BattleOffer.Passwords.Read() < BattleOffer.PasswordsPerDay;
        InitUI(req.type);
    }

    public override void OnShow()
    {
        if (req?.type == TYPE.JOIN)
        {
            inputName.Focus();
            // The number of the last room gives way to what is typed.
            inputName.Selection = (0, inputName.Text.Length);
        }
        else if (req?.type == TYPE.INPUT_PASS)
        {
            inputPassword.Focus();
        }

        if (!GlobalService.Instance.isPrivateRoomOnboarding) return;
        OnboardingManager.Instance.AppendVip(
            inputPassword.Node, inputPassword.Node,
            Localization.GetOr(OnboardingKey, "Set up password for the room you're created"),
            (int)OnboardingManager.TOOLTIPPOS.BOTTOM, fontSize: 30, lockBackgroundTouch: true, delay: 0.25f, haveExit: true,
            title: OnboardingManager.Title.VIPBENEFIT,
            onShow: static () => AnalyticsHelper.LogTutorialPopupShown(FeatureScreen.password_room),
            onHighlightClick: static () =>
            {
                GlobalService.Instance.isPrivateRoomOnboarding = false;
                AnalyticsHelper.LogTutorialButtonClick(FeatureScreen.password_room);
            },
            onExit: EndOnboarding);
    }

    [Bindable]
    public override void OnClose()
    {
        if (GlobalService.Instance.isPrivateRoomOnboarding) EndOnboarding();
        SceneManager.Instance.ClosePopupWithName(Scenes.JoinAndCreateRoomPopUp.GetName());
    }

    [Bindable]
    public override void OnKeyBack()
    {
        if (IsManagerFree) OnClose();
    }

    /// <summary>The action button.</summary>
    [Bindable]
    public void RequestServer()
    {
        if (!shouldClick || req is not { } request) return;
        shouldClick = false;
        Tween.Call(this, PauseSeconds, () => shouldClick = true).RealTime();
        if (Answer(request)) OnClose();
    }

    /// <summary>The player touches a password field that is closed.</summary>
    [Bindable]
    public void CheckVipToInputPass()
    {
        if (CanSetPassword) return;
        if (showAdsIcon) AdHelper.Instance.ShowRewardedVideoAds(TypeReward.RoomPasswordDay, FROM_SCENE, "onlinepassword");
        else VipSubcriptionCtrl.OpenVipSubPopup("battlemode_pasword", FROM_SCENE, STATE);
    }

    [Bindable]
    public void vipBannerClicked()
    {
        if (!BattleOffer.IsMember) VipSubcriptionCtrl.OpenVipSubPopup("battlemode_password", FROM_SCENE, STATE);
    }

    public void completeAd()
    {
        okToEnterPass = true;
        BattleOffer.Passwords.Add();
        ShowPasswordField();
        inputPassword.Focus();
    }

    public void OnProductPurchased()
    {
        ShowOffer();
        if (req?.type != TYPE.CREATE || !HasPasswords) return;
        inputPassword.Text = "";
        ShowPasswordField();
    }

    /// <summary>Returns false if something has to be put right first.</summary>
    private bool Answer(RequestJoinAndCreate request)
    {
        var password = inputPassword.Text;
        if (request.type != TYPE.JOIN)
        {
            request.eventCreatRoom?.Invoke(dropDownInputName.Options.ElementAtOrDefault(dropDownInputName.Index) ?? "", password);
            request.eventJoinRoom?.Invoke(0, password);
            return true;
        }

        if (int.TryParse(inputName.Text, CultureInfo.InvariantCulture, out var number))
        {
            request.eventJoinRoom?.Invoke(number, password);
            return true;
        }

        // The button can be pressed again at once.
        Tween.Kill(this, complete: true);
        SceneManager.Instance.OpenPopup(Scenes.MessageOnlinePopup, Localization.Get(inputName.Text.Length == 0 ? "820" : "493"));
        return false;
    }

    private static void EndOnboarding()
    {
        GlobalService.Instance.isPrivateRoomOnboarding = false;
        AnalyticsHelper.LogTutorialExitClick(FeatureScreen.password_room);
    }

    private static IEnumerable<string> NamesOf(string key) =>
        Localization.Get(key).Split(SEPERATOR).Select(static name => name.Trim()).Where(static name => name.Length > 0);

    private void InitUI(TYPE type)
    {
        inputName.Text = "";
        inputPassword.Text = "";
        dropDownInputName.Node.Active = type == TYPE.CREATE;
        inputName.Node.Active = type == TYPE.JOIN;
        if (type == TYPE.JOIN) inputName.Text = PlayerDataService.Instance.RecentRoomNum;
        stateUI.Set(type == TYPE.INPUT_PASS ? 2 : HasPasswords ? 1 : 0, animated: false);
        lbAction.SetKey(type == TYPE.CREATE ? "414" : "415");
        lbTitle.SetKey(type switch { TYPE.CREATE => "410", TYPE.JOIN => "411", _ => "818" });
        lbTips.SetKey(type == TYPE.CREATE ? "412" : "434");
        titleNameTxt.SetKey(type == TYPE.CREATE ? "423" : "817");
        freeBenefitTxt.SetKey("999", BattleOffer.PasswordsPerDay);
        ShowOffer();
        ShowPasswordField();
    }

    /// <summary>What others than members get, and the way to become one.</summary>
    private void ShowOffer()
    {
        vipBenefitBtn.Active = BattleOffer.IsOn && !BattleOffer.IsMember;
        freeBenefitTxt.Node.Active = vipBenefitBtn.Active && req?.type == TYPE.CREATE && HasPasswords;
    }

    private void ShowPasswordField()
    {
        inputPassword.Interactable = CanSetPassword;
        passwordGate.Active = !CanSetPassword;
        rwAdsImg.Active = !CanSetPassword && showAdsIcon;
        titlePassTxt.SetKey(req?.type == TYPE.CREATE ? "816" : "821");
        lbTipPass.SetKey(CanSetPassword ? "821" : showAdsIcon ? "998" : "808");
    }

    /// <summary>Names with the player's own come first, one of them chosen by chance.</summary>
    private void FillRoomNames()
    {
        var player = PlayerDataService.Instance.GetPlayerData().FacebookName.Replace($"{NULL_CHAR}", "");
        List<string> own = player.Length == 0 ? []
            : [.. NamesOf("1095").Select(name => string.Format(CultureInfo.InvariantCulture, name, player))];
        dropDownInputName.Options = [.. own, .. NamesOf(LocalizationConstant.CUSTOM_MATCH_ROOM_NAME)];
        dropDownInputName.SetWithoutNotify(own.Count == 0 ? 0 : Rand.Range(0, own.Count));
    }
}
