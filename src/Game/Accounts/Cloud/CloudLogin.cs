/*
 * Logs the device's profile in to the cloud backend and settles what becomes of the copy that the
 * server returns. Start sends the request through Call, with a timer beside it if Timeout is set.
 * OnReply then drops the answer, fails, accepts the copy, leaves it unapplied, or lets Ask put the
 * choice to the player; ProfileCopies does most of the work on the profile. AsGuest is a shorter
 * route that uses Call alone and opens no popup.
 */
using System.Collections;
using Starlume.Engine;

namespace Starlume;

/// <summary>One login to the cloud backend: sends the profile, and settles which copy the player goes on with.</summary>
/// <param name="callback">Answered once, but never if the player closes the conflict popup without a choice.</param>
internal sealed class CloudLogin(Action<bool>? callback)
{
    private const string TimeoutKey = "GC_ASYNC_PARSE_LOGIN_TIMEOUT";

    /// <summary>
    /// Read when the object is made, so a change of account during the token refresh before Start
    /// counts as outdated too.
    /// </summary>
    private readonly string _account = Player.GetPlayerData().facebook_id;

    /// <summary>
    /// The time-out does not stop the request, so its reply can still come after the callback has
    /// been given false.
    /// </summary>
    private bool _isTimeout;

    /// <summary>Seconds to wait for the reply; null for no limit beyond the request's own.</summary>
    public float? Timeout { get; init; }

    public bool IsApple { get; init; }

    /// <summary>The player did not ask for this login: it has no overlay, and a conflict waits for the home screen.</summary>
    public bool IsUnasked { get; init; }

    /// <summary>The player has signed out since, perhaps to sign in to another account.</summary>
    private bool IsOutdated => IsUnasked && Player.GetPlayerData().facebook_id != _account;

    private static PlayerDataService Player => PlayerDataService.Instance;
    private string Prefix => IsApple ? "[Apple] " : "";

    /// <summary>The bare call. A failure is answered with null.</summary>
    public static void Call(Action<CloudLoginResult?>? onReply)
    {
        var profile = Player.GetPlayerData();
        // Must precede BodyOf, which serialises the profile.
        if (profile.country.Length == 0) profile.country = GeoLocationManager.Instance.GetCountryCode();
        CloudBackend.Call<CloudLoginResult>("Login", CloudUpload.BodyOf(profile), answer =>
        {
            if (answer.code != 0) LogV2.LogWarning("LoginParseWithFacebook Error message " + answer.error);
            else if (onReply == null) LogV2.LogWarning("LoginParseWithFacebook success but quiet message");
            // Code 0 only means that a result was read. The backend may still refuse with a
            // result_code of 0 or less, which callers check themselves.
            onReply?.Invoke(answer.code == 0 ? answer.result : null);
        });
    }

    public static void AsGuest(Action<CloudLoginResult?>? onReply)
    {
        Call(reply =>
        {
            if (reply == null) LogV2.LogError("Login Parse fail");
            if (reply is { result_code: > 0, data: { } server })
            {
                CloudUpload.TakeTime(reply.server_time);
                // Reset stores the server's index itself, so only the other replies need
                // StoreIndex.
                if (reply.result_code == CloudLoginResult.Reset) ProfileCopies.Reset(server, ResetScope.Balances);
                else if (server.index_update >= 1) StoreIndex(server.index_update);
                LogActionService.Instance.ResetLogModel();
            }

            onReply?.Invoke(reply);
        });
        // The body is already serialised, so the server gets the old index: with 4, it is sent 4
        // while 5 is stored here. A failed login leaves the 5.
        StoreIndex(Player.GetPlayerData().index_update + 1);

        static void StoreIndex(int index)
        {
            Player.GetPlayerData().index_update = index;
            Player.ForceSaveButNotNeedSync();
        }
    }

    public void Start()
    {
        // Without a callback nobody needs a quick answer, and the request is sent even when
        // offline.
        if (!Device.IsOnline && callback != null)
        {
            Fail();
            return;
        }

        // For a Facebook sign-in, SocialSignIn.OnAnswer has already shown the overlay.
        if (IsApple) GlobalService.Instance.LoadingScreen(true);
        if (Timeout is { } seconds) Async.Call(GiveUp, seconds, TimeoutKey, refreshRealtime: true);
        Call(OnReply);
    }

    private void GiveUp()
    {
        _isTimeout = true;
        GlobalService.Instance.LoadingScreen(false);
        if (!IsApple) SocialSignIn.Cancel();
        MessageBus.Annouce(new Message(MessageBusType.LoginParseFailed));
        callback?.Invoke(false);
    }

    private void Fail()
    {
        LogV2.LogWarning(Prefix + "Login Parse fail");
        callback?.Invoke(false);
    }

    private void OnReply(CloudLoginResult? reply)
    {
        if (_isTimeout)
        {
            LogV2.LogWarning(Prefix + "login parse ok but too late");
            return;
        }

        if (IsOutdated) return;
        if (!IsUnasked) GlobalService.Instance.LoadingScreen(false);
        LogV2.Log($"{Prefix}oke login : {reply?.result_code}");
        // Otherwise GiveUp would still run, sign the player out and answer the callback a second
        // time.
        if (Timeout != null) Async.Kill(TimeoutKey);
        if (reply is not { result_code: > 0, data: { } server })
        {
            Fail();
            return;
        }

        CloudUpload.TakeTime(reply.server_time);
        LogActionService.Instance.ResetLogModel();
        var local = Player.GetPlayerData();
        // OtherCopy needs no question if the server is one upload ahead under this device's sync
        // name (local 7, server 8), or if coins, rubies and crowns match and the progress is not
        // another account's.
        if (reply.result_code != CloudLoginResult.OtherCopy || ProfileCopies.IsOwnUpload(local, server)
            || (ProfileCopies.AreSame(local, server) && !SocialSignIn.IsProgressOfOther(server.facebook_id)))
        {
            Accept(reply, local, server);
        }
        else if (local.facebook_id != server.facebook_id
            && !server.CheckLinkAccount(SignInWithAppleHelper.ACCOUNT_TYPE, SignInWithAppleHelper.Instance.UserId))
        {
            LogV2.LogWarning(Prefix + "The server's copy belongs to another account");
            // The login counts as done, but the local profile keeps its own index and device id.
            callback?.Invoke(true);
        }
        else
        {
            GlobalService.Instance.StartRoutine(Ask(local, server));
        }
    }

    private void Accept(CloudLoginResult reply, PlayerDataModel local, PlayerDataModel server)
    {
        if (reply.result_code == CloudLoginResult.Reset)
        {
            if (IsApple) Player.ResetPlayerData(server);
            else ProfileCopies.Reset(server, ResetScope.Whole);
            SystemHelper.SetNewDeviceId(local.device_id);
            // The server's favourites have replaced the player's.
            MessageBus.Annouce(new Message(MessageBusType.FavoriteChanged));
        }
        else
        {
            // Worked out before Continue, which copies the server's index: 7 against 8 is an own
            // upload, 8 against 8 no longer is.
            var isMerged = reply.result_code == CloudLoginResult.OtherCopy && !ProfileCopies.IsOwnUpload(local, server);
            if (isMerged) ProfileCopies.Merge(local, server);
            // Continue also saves what Merge has changed. An empty device id must not replace the
            // local one.
            if (server.device_id.Length > 0) ProfileCopies.Continue(local, server);
            // Friends see the stored copy, which lacks what this device has added.
            if (isMerged) CloudUpload.Upload();
            if (reply.is_new) ProfileCopies.MarkNew();
        }

        // Comes after the merge, because the callback can reach SocialSignIn.OnLoggedInToCloud.
        // That records the account as owner, after which IsProgressOfGuest is false and Merge
        // would not unite the favourites.
        callback?.Invoke(true);
        MessageBus.Annouce(new Message(MessageBusType.PlayerDataSyncFinished));
        if (!reply.is_new) ProfileCopies.MarkReturning();
    }

    private IEnumerator Ask(PlayerDataModel local, PlayerDataModel server)
    {
        while (IsUnasked && !IsHomeFree) yield return null;
        // The wait for the home screen has no limit, so the account may have changed since OnReply
        // checked it.
        if (IsOutdated) yield break;
        if (!IsApple) MessageBus.Annouce(new Message(MessageBusType.ProfileSettingClose));
        var handle = new ConflictDataHandle(server, isUsingServer => ProfileCopies.Choose(server, local, isUsingServer, callback));
        SceneManager.Instance.OpenPopup(Scenes.NewConflictDataPopup, handle);
        GlobalService.OnConflictDataWhenLogin?.Invoke();
    }

    /// <summary>The question also waits for the end of kid mode: it is not for a child.</summary>
    private static bool IsHomeFree =>
        SSSceneManager.Instance is { M_IsBusy: false } stacks && stacks.IsSceneActive(Scenes.MergeSceneUI_3.GetName())
        && SceneManager.Instance.CurrentScene == Scenes.MergeSceneUI_3 && !Overlays.Any && !ABTestManager.Instance.IsInKidMode;
}
