using System.Collections;
using System.Net;
using System.Security.Cryptography;
using Starlume.Engine;

namespace Starlume;

/// <summary>A player as the leaderboard service stores it.</summary>
public sealed class UserProfileRequest
{
    public string firebaseId = "";
    public string bundleId = LeaderboardServices.BundleId;
    public string name = "";
    public string avatar = "";
    public string region = "";
}

public sealed class UserProfileResponse
{
    public UserProfileRequest? body;
}

/// <summary>The player's public identity on the player boards: a random id, and the name, avatar and country of the profile.</summary>
public sealed class UserProfileServices : MonoSingleton<UserProfileServices>
{
    public const string BaseUrl = LeaderboardServices.BaseUrl;
    public const string BaseUrlDev = BaseUrl;
    public const string UserIdKey = "UserProfileServices.UserIdKey";
    public const string UserInitializedKey = "UserInitialized";
    public const string RemoteUserCreatedKey = "RemoteUserCreated";
    public const string RemoteUserUpdateKey = "RemoteUserUpdate";
    public const int FreeAvatarCount = 7;
    private const string Unnamed = "User #";

    private bool _isInit;

    /// <summary>Empty before <see cref="Initialize"/>.</summary>
    public string FirebaseId { get; private set; } = "";

    private static PlayerDataModel Profile => PlayerDataService.Instance.GetPlayerData();

    public static string RandomUserName() => Unnamed + RandomNumberGenerator.GetString("0123456789", 10);

    /// <summary>The server shows an accepted name to friends too.</summary>
    public static void TakeName(string name)
    {
        Profile.Username = name;
        if (PlayerDataService.Instance.IsLoginedFacebook()) Profile.FacebookName = name;
    }

    public static string RandomAvatarId() => "avatar_" + RandomNumberGenerator.GetInt32(1, FreeAvatarCount + 1);

    public static WebCall CreateRequest(string path, HttpMethod method, string json) =>
        LeaderboardServices.CreateRequest(path, method, json);

    /// <summary>Needs the loaded profile. Nothing waits for it.</summary>
    public void Initialize()
    {
        if (_isInit) return;
        _isInit = true;
        StartRoutine(InitializeUserAndSyncLeaderboard());
    }

    public IEnumerator InitializeUserAndSyncLeaderboard()
    {
        yield return GenerateAndStoreUserId();
        yield return InitDefaultUserInfoIfNeed();
        yield return CreateRemoteUser();
        var boards = LeaderboardServices.Instance;
        boards.StartRoutine(boards.RetryFailedLeaderboardSync());
    }

    public IEnumerator GenerateAndStoreUserId()
    {
        FirebaseId = Prefs.GetString(UserIdKey);
        var isNew = FirebaseId.Length == 0;
        if (isNew) ResetFirebaseId();
        LogV2.Log((isNew ? "Generate new user id: " : "UserId is already generated: ") + FirebaseId);
        yield return null;
    }

    public void ResetFirebaseId()
    {
        FirebaseId = Guid.NewGuid().ToString();
        Prefs.SetString(UserIdKey, FirebaseId);
        Prefs.SaveSoon();
    }

    public IEnumerator InitDefaultUserInfoIfNeed()
    {
        // A profile that replaced a lost one needs its defaults too.
        if (Prefs.GetInt(UserInitializedKey) == 1 && Profile.username.Length > 0) yield break;
        LogV2.Log("InitDefaultUserInfoIfNeed");
        var profile = Profile;
        if (profile.username.Length == 0) profile.Username = RandomUserName();
        if (profile.avatarId.Length == 0) profile.AvatarId = RandomAvatarId();
        if (profile.country.Length == 0) profile.Country = GeoLocationManager.Instance.GetCountryCode();
        if (!profile.IsMigrated) profile.MigrateToNewLevelSystem();
        SaveWith(UserInitializedKey);
    }

    /// <summary>The one registration attempt of an install, made under a new id.</summary>
    public IEnumerator CreateRemoteUser()
    {
        var isWanted = Prefs.GetInt(RemoteUserCreatedKey) != 1 || ConfigManager.Instance.configsFrb.UpdateCreateUser;
        if (!isWanted || Prefs.GetInt(RemoteUserUpdateKey) == 1) yield break;
        LogV2.Log("Create remote user");
        Prefs.SetInt(RemoteUserUpdateKey, 1);
        ResetFirebaseId();
        yield return Register();
    }

    /// <summary>Sends a new name or avatar; an empty one stands for the profile's. The caller changes the profile.</summary>
    /// <param name="callback">Receives null on success, otherwise an error text that is never empty.</param>
    public IEnumerator UpdateUser(string? username, string? avatarId, Action<string?>? callback)
    {
        using var call = UserCall(HttpMethod.Put, username, avatarId);
        yield return call.Start();
        if (StoredUser(call) != null)
        {
            LogV2.Log("Operation successful.");
            callback?.Invoke(null);
            yield break;
        }

        callback?.Invoke(LeaderboardServices.ErrorOf(call));
        LogV2.LogWarning(call.Error ?? LeaderboardServices.NoData);
    }

    /// <summary>A player who has signed in has one name: the one chosen for the boards, or else the account's.</summary>
    /// <param name="isProgressOfOther">The name on this device is somebody else's.</param>
    public void ShareNameWithAccount(bool isProgressOfOther)
    {
        var (own, account) = (Profile.username, Profile.facebook_name);
        var name = isProgressOfOther || own.StartsWith(Unnamed, StringComparison.Ordinal) ? account : own;
        if (own == account || name.Length == 0) return;
        // At once: without an answer, the next start would take the other name for the player's own.
        if (isProgressOfOther) Profile.Username = name;
        StartRoutine(UpdateUser(name, null, error =>
        {
            if (error != null) return;
            TakeName(name);
            PlayerDataService.Instance.ForceSave(true);
            // The friends' boards take the name from the profile's backup.
            GlobalService.Instance.SyncLocalData();
            MessageBus.Annouce(new Message(MessageBusType.SetUsername));
        }));
    }

    /// <summary>Otherwise others would go on seeing this device under the name, avatar and totals of the previous profile.</summary>
    public void OnProfileReplaced() => StartRoutine(UpdateUser(null, null, _ => LeaderboardServices.Instance.StartLeaderboardSync()));

    /// <summary>Makes the player known to the server under the current id. The server replaces a name that is taken.</summary>
    internal IEnumerator Register()
    {
        var sentName = Profile.username;
        using var call = UserCall(HttpMethod.Post, null, null);
        yield return call.Start();
        if (StoredUser(call) is { } stored)
        {
            LogV2.Log("Synced user successfully.");
            if (Profile.username == sentName) Profile.Username = stored.name;
        }
        else
        {
            LogV2.LogWarning(call.Error ?? LeaderboardServices.NoData);
            if (call.Status != (int)HttpStatusCode.Conflict) yield break;
        }

        Profile.IsCreated = true;
        SaveWith(RemoteUserCreatedKey);
    }

    private WebCall UserCall(HttpMethod method, string? username, string? avatarId) =>
        CreateRequest("spin-off/users", method, JsonMapper.General.Write(new UserProfileRequest
        {
            firebaseId = FirebaseId,
            name = string.IsNullOrEmpty(username) ? Profile.username : username,
            avatar = string.IsNullOrEmpty(avatarId) ? Profile.avatarId : avatarId,
            region = Profile.country,
        }));

    private static UserProfileRequest? StoredUser(WebCall call) =>
        call.Error == null && JsonMapper.General.TryRead<UserProfileResponse>(call.Text, out var answer, out _)
        && answer.body is { name.Length: > 0 } user ? user : null;

    private static void SaveWith(string flag)
    {
        PlayerDataService.Instance.ForceSave(true);
        Prefs.SetInt(flag, 1);
        Prefs.SaveSoon();
    }
}
