namespace Starlume;

/// <summary>Profiles that come from the server, and the social account behind them.</summary>
public partial class PlayerDataService
{
    /// <summary>
    /// Takes over the server's copy of the profile, when the player chose it. What it lacks, and what only this device knows,
    /// stays as it was. The caller saves.
    /// </summary>
    public void SetDataFromServer(PlayerDataModel newPlayer)
    {
        var old = GetPlayerData();
        var (state, oldState) = (newPlayer.SyncLocalData, old.SyncLocalData);
        if (state.songFirstPlayed.Count <= 1)
            state.songFirstPlayed = [.. oldState.songFirstPlayed];
        if (oldState.vipPassByDayData is { isActiveVip: true } && state.vipPassByDayData is not { isActiveVip: true })
            state.vipPassByDayData = oldState.vipPassByDayData;
        state.shopData ??= oldState.shopData;
        TournamentPopup.needCheckTournament = !string.IsNullOrEmpty(newPlayer.appsflyer_id)
            && (TournamentPopup.needCheckTournament || newPlayer.appsflyer_id != old.appsflyer_id);
        if (string.IsNullOrEmpty(newPlayer.appsflyer_id))
            KeepTournament(old, newPlayer);
        if (newPlayer.currentQuests is null)
            (newPlayer.currentQuests, newPlayer.questCycle) = (old.currentQuests, old.questCycle);
        newPlayer.userFirstPlayDate = old.userFirstPlayDate;
        newPlayer.firstDateSOTD = old.firstDateSOTD;
        newPlayer.sotdList = old.sotdList;
        if (ABTestManager.Instance.ABTestWordHunt.enabled)
            KeepWordHunt(old, newPlayer);
        if (newPlayer.playlists is null)
            newPlayer.playlists = old.playlists;
        else
            KeepLocalPlaylists(newPlayer.playlists);
        if (newPlayer.kidModeAvatarId == 0)
            newPlayer.kidModeAvatarId = old.kidModeAvatarId;
        if (newPlayer.kidProfileName.Length == 0)
            newPlayer.kidProfileName = old.kidProfileName;
        (newPlayer.countAlbums, newPlayer.countArtist) = (old.countAlbums, old.countArtist);
        (newPlayer.countDifficulty, newPlayer.countGenre) = (old.countDifficulty, old.countGenre);
        newPlayer.device_sync_name = newPlayer.DeviceSyncName;
        playerData = newPlayer;
        PlaylistManager.Instance.Load(newPlayer.playlists);
        if (ABTestManager.Instance.ABPlaylistForYou2)
            PlaylistManager.Instance.InitPersistentPlaylists();
        if (ABTestManager.Instance.ABTestWordHunt.enabled)
        {
            WordHuntManager.Instance.GenenateNewCycleIfNeeded();
            Announce(MessageBusType.ClaimWordHunt);
        }
        Announce(MessageBusType.UserDataChanged);
        Announce(MessageBusType.LifeChanged);
    }

    /// <summary>Copies what the player owns from the server's profile, when the server says that its values count.</summary>
    public void ResetPlayerData(PlayerDataModel server)
    {
        var profile = GetPlayerData();
        profile.device_id = server.device_id;
        profile.index_update = server.index_update;
        profile.level = Math.Max(1, server.level);
        profile.exp_next_level = Math.Max(0, server.exp_next_level);
        profile.ruby = Math.Max(0, server.ruby);
        profile.coin = Math.Max(0, server.coin);
        profile.song_buy = server.song_buy;
        profile.songpack_buy = server.songpack_buy;
        profile.gacha_key = server.gacha_key;
        profile.elo_system = server.elo_system;
        profile.favorite = server.favorite;
        profile.favoriteKid = server.favoriteKid;
        profile.online_win = server.online_win;
        profile.online_lose = server.online_lose;
        ForceSaveButNotNeedSync();
    }

    /// <summary>The player is signed in to the social network with the account of this profile.</summary>
    public bool IsLoginedFacebook() => FacebookManager.Instance.IsLogin() && GetPlayerData().FacebookId.Length > 0;

    /// <summary>The player is signed in with any account.</summary>
    public bool IsLoggedIn() =>
        IsLoginedFacebook() || (GetPlayerData().FacebookId.Length > 0 && SignInWithAppleHelper.Instance.IsLoggedIn());

    /// <summary>Takes over what the social network tells of the player.</summary>
    public void LinkFacebook(Dictionary<string, object> data)
    {
        var profile = GetPlayerData();
        profile.FacebookName = Text("name") ?? profile.FacebookName;
        profile.FacebookFirstName = Text("first_name") ?? profile.FacebookFirstName;
        profile.FacebookMiddleName = Text("middle_name") ?? profile.FacebookMiddleName;
        profile.FacebookLastName = Text("last_name") ?? profile.FacebookLastName;
        profile.FacebookId = Text("id") ?? profile.FacebookId;
        profile.Email = Text("email") ?? profile.Email;
        if (data.GetValueOrDefault("location") is Dictionary<string, object> place && place.GetValueOrDefault("name") is string location)
            profile.FacebookLocation = location;
        Save();

        string? Text(string key) => data.GetValueOrDefault(key) as string;
    }

    public void UnlinkFacebook()
    {
        var profile = GetPlayerData();
        profile.FacebookName = profile.FacebookFirstName = profile.FacebookMiddleName = profile.FacebookLastName = "";
        profile.FacebookLocation = profile.FacebookId = profile.Email = "";
        // An id that came with the account's profile goes back with it, and the server would refuse it.
        profile.appsflyer_id = AttributionSdk.Id;
        Save();
    }

    /// <summary>
    /// The members' gift stays, which is given once and never uploaded. So does the playlist that is being played; it goes on in the
    /// server's copy of it, if there is one. The favourites and the editors' playlists are not part of a profile.
    /// </summary>
    private static void KeepLocalPlaylists(List<Playlist> playlists)
    {
        var manager = PlaylistManager.Instance;
        Keep(manager.Playlists.Find(playlist => manager.IsPlaylistGift(playlist.Id)));
        if (manager.GetPlaylistById(manager.AutoplayPlaylistID) is not { IsFavorite: false, IsPersistent: false } played)
            return;
        if (played.OriginalId.Length > 0 && playlists.Find(playlist => playlist.OriginalId == played.OriginalId) is { } same)
            manager.SetIsPlayingPlaylistMode(PlaylistManager.IsPlayingPlaylistMode, same.Id);
        Keep(played);

        void Keep(Playlist? own)
        {
            if (own is not null && !playlists.Exists(playlist => playlist.Id == own.Id))
                playlists.Add(own);
        }
    }

    private static void KeepTournament(PlayerDataModel old, PlayerDataModel profile)
    {
        profile.appsflyer_id = old.appsflyer_id;
        profile.tournament_id = old.tournament_id;
        profile.crownsTournament = old.crownsTournament;
        profile.crownsOldTournament = old.crownsOldTournament;
        profile.claimedPersonalReward = old.claimedPersonalReward;
        profile.oldClaimedPersonalReward = old.oldClaimedPersonalReward;
        profile.first_score = old.first_score;
    }

    private static void KeepWordHunt(PlayerDataModel old, PlayerDataModel profile)
    {
        if (!string.IsNullOrEmpty(profile.wordHuntLastCycleTime))
        {
            profile.countCycleWordHunt = Math.Max(0, profile.countCycleWordHunt);
            return;
        }
        profile.countCycleWordHunt = old.countCycleWordHunt;
        profile.claimedWordHunts = old.claimedWordHunts;
        profile.wordHuntLastCycleTime = old.wordHuntLastCycleTime;
        profile.huntingWord = old.huntingWord;
        profile.huntedLetters = old.huntedLetters;
    }
}
