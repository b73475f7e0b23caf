namespace Starlume;

/// <summary>The start steps of the store. Both need the profile.</summary>
public static class StoreStart
{
    /// <summary>The profile is the only record of a plan. A profile from the server may bring a higher one, and takes none away.</summary>
    public static void RestoreMembership()
    {
        var player = PlayerDataService.Instance;
        var plan = Math.Max(player.currentVipSubscription, player.GetPlayerData().UserSubscriptionType);
        if (plan <= 0) return;
        player.SetVipSubcription(plan);
        // The playlists were loaded before the membership was known.
        PlaylistManager.Instance.CheckIfValidForGift();
    }

    public static void StartOffers()
    {
        IAPManager.Instance.InitABTestServices();
        IAPManager.Instance.StartRoutine(DayPass.WatchForEnd());
        VipBarHelper.Init();
        PromoteVIPVideoHelper.Init();
        DiscountSongsService.Instance.InitSongsForDiscount();
        CompletePacks();
        MessageBus.Instance.Subscribe(MessageBusType.UserDataChanged, static _ =>
        {
            RestoreMembership();
            CompletePacks();
        });
        MessageBus.Instance.Subscribe(MessageBusType.AlbumChanged, static _ => CompletePacks());
        // A start in kid mode has only the children's packs.
        MessageBus.Instance.Subscribe(MessageBusType.SwitchGameMode, static _ => CompletePacks());
    }

    /// <summary>Songs that joined a pack after its purchase are the player's too.</summary>
    private static void CompletePacks()
    {
        var player = PlayerDataService.Instance;
        var owned = player.GetPlayerData().song_buy.Count;
        foreach (var pack in ConfigManager.Instance.configSongPack?.records ?? [])
            if (player.IsBoughtPack(pack.id)) player.UnLockSongs(new ItemSongData(ItemType.UNLOCK_SONG) { SongList = pack.SongIDs });
        // Song lists may have been filled before.
        if (player.GetPlayerData().song_buy.Count > owned) MessageBus.Annouce(new Message(MessageBusType.OnBuySong));
    }
}
