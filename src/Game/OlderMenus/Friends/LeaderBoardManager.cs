namespace Starlume;

/// <summary>Loads the social ids of the player's friends, once.</summary>
public sealed class LeaderBoardManager : MonoSingleton<LeaderBoardManager>
{
    /// <summary>Null until an answer has been read.</summary>
    public List<string>? m_listFriends { get; private set; }

    public void Init() => LoadFriendsBoard();

    public void LoadFriendsBoard()
    {
        if (m_listFriends == null) InitializeFriendData();
    }

    public void InitializeFriendData()
    {
        if (!SocialSdk.IsLoggedIn) return;
        SocialSdk.Get("me/friends?fields=id,name&limit=5000", answer =>
        {
            if (answer.Cancelled || answer.Error != null) LogV2.LogError("Error:" + answer.Error);
            else m_listFriends = answer.Read<FBFriendQuery>()?.data.ConvertAll(static friend => friend.id) ?? [];
        });
    }
}
