namespace Starlume;

/// <summary>The answer to a request for a permission.</summary>
public enum ResultCodePermission
{
    OLDER_SDK,
    PERMISSION_NOT_EXITS,
    PERMISSION_ACTIVE_ALL,
    USER_REPOSNE_YES,
    USER_REPOSNE_NO,
    NERVER_ASK_ACTIVED,
    OTHER,
}

/// <summary>The permission to write to the storage. A desktop always grants it; testers can make it answer otherwise.</summary>
public static class RuntimePermission
{
    /// <summary>What a request answers. Anything but the default leaves the permission missing until it is asked for.</summary>
    public static ResultCodePermission Answer { get; set; } = ResultCodePermission.PERMISSION_ACTIVE_ALL;

    /// <summary>The player has chosen to go on without it.</summary>
    public static bool isCheckedPermission { get; set; }

    public static bool IsGranted => Answer == ResultCodePermission.PERMISSION_ACTIVE_ALL;

    /// <summary>There is no need to ask again.</summary>
    public static bool HasPermissionUserRequest() => IsGranted || isCheckedPermission;

    /// <param name="completed">Receives the name of a <see cref="ResultCodePermission"/>.</param>
    public static void Request(Action<string> completed)
    {
        var result = Answer;
        if (result <= ResultCodePermission.USER_REPOSNE_YES) Answer = ResultCodePermission.PERMISSION_ACTIVE_ALL;
        completed(result.ToString());
    }

    /// <summary>Runs an action at once if the permission is granted, else once the player has answered its popup.</summary>
    /// <param name="onAsk">Called before the popup opens.</param>
    public static void Ensure(Action then, Action? onAsk = null)
    {
        if (IsGranted)
        {
            then();
            return;
        }

        onAsk?.Invoke();
        SceneManager.Instance.OpenPopup(Scenes.ComfimPermission, then);
    }

    /// <summary>A desktop has no settings page for one program.</summary>
    public static void OpenAppSettings() => LogV2.Log("The system's settings for the game were asked for.");
}
