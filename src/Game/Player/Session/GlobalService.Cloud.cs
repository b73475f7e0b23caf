using Starlume.Engine;

namespace Starlume;

/// <summary>The sign-in and the cloud backup, as the screens call them. The work is done in the folder Accounts.</summary>
public partial class GlobalService
{
    /// <summary>The conflict popup has opened during a login.</summary>
    public static Action? OnConflictDataWhenLogin;

    /// <summary>Runs when the social network has answered, whatever its answer.</summary>
    public Action? callbackWithFBLogin;

    /// <summary>Uploads are allowed in this run.</summary>
    public bool isReadySync { get; private set; }

    /// <summary>Real time of the last upload, or of the permission for it.</summary>
    public float syncLastTimeUpload { get; private set; }

    private static float configRefresh => ConfigManager.Instance.configs.REFRESH_SYNC_SAVE_DATA_TIME;
    private static float TimeoutLogin => ConfigManager.Instance.configsFrb.globalConfig.timeoutLogin;

    // Sign-in
    public void LoginFacebook(Action? cbSuccess = null) => SocialSignIn.Start(cbSuccess);
    public void OnFBLoggedIn(CallbackFromFacebook answer) => SocialSignIn.OnAnswer(answer);
    public void ProcessLoginFB(Dictionary<string, object> socialProfile) => SocialSignIn.Link(socialProfile);
    public void ShowPopupLoginParseFail(string message) => SocialSignIn.ShowFailure(message);
    public void LogoutFacebook() => FacebookManager.Instance.FBLogout();
    public void LoadingScreen(bool isActive) => SceneManager.Instance.SetLoadingVisible(isActive, TimeoutLogin);
    public int GetProgressLoginFB() => loginProgress;
    public int SetProgressLoginFB(int num) => loginProgress = num;
    public bool IsOldUserLogin() => PlayerDataService.Instance.IsLoginedFacebook() && Prefs.GetInt(ProfileCopies.OldUserKey, 1) == 1;
    public void DoNotShowRating() => SocialSignIn.DoNotShowRating();

    // Cloud login
    public void LoginParseWithFacebook(Action<CloudLoginResult?>? callback) => CloudLogin.Call(callback);
    public void LoginAsQuest(Action<CloudLoginResult?>? callback) => CloudLogin.AsGuest(callback);

    public void ProcessLoginAsFacebookUser(Action<bool>? callback, bool needTimeout) =>
        new CloudLogin(callback) { Timeout = needTimeout ? TimeoutLogin : null }.Start();

    public bool isDataSame(PlayerDataModel local, PlayerDataModel server) => ProfileCopies.AreSame(local, server);

    public void ProgressConflictData(PlayerDataModel dataServer, PlayerDataModel datalocal, bool isUsingServer, Action<bool>? callback) =>
        ProfileCopies.Choose(dataServer, datalocal, isUsingServer, callback);

    public void ProcessNewUser() => ProfileCopies.MarkNew();
    public void AddOldUserForDoubleExp() => ProfileCopies.MarkReturning();

    // Uploads
    public bool IsSyncParseDataOK() => isReadySync;

    /// <summary>Allows uploads. With <paramref name="force"/> one is due at once, as after a purchase.</summary>
    public void ReadyForSync(bool force)
    {
        isReadySync = true;
        syncLastTimeUpload = force ? -(configRefresh + 1) : (float)Clock.RealTime;
        if (force && PlayerDataService.Instance.IsLoggedIn()) SyncLocalData();
    }

    /// <summary>Uploads the profile, if uploads are allowed.</summary>
    public void SyncLocalData()
    {
        if (!isReadySync) return;
        syncLastTimeUpload = (float)Clock.RealTime;
        UploadDataToParse();
    }

    public void UploadDataToParse() => CloudUpload.Upload();
    public void SyncNewDataToServer(Action<CloudLoginResult?>? callback) => CloudUpload.Send(callback);

    /// <summary>Tells the song's leaderboard of a new best score.</summary>
    public void UpdateBestScore(int songid, string qvnid, int score) => CloudUpload.SendBestScore(songid, qvnid, score);

    /// <summary>Asks for the server's time; the answer is whether it came.</summary>
    public void SyncTimeServerProcess(Action<bool>? callback) => CloudUpload.AskTime(callback);

    internal void MarkTimeSynced() => lastAutoSyncTime = Clock.RealTime;
}
