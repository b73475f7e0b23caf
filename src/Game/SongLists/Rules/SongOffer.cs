namespace Starlume;

/// <summary>What stands between the player and a song.</summary>
public enum SongAccess
{
    Play,
    Level,
    Coins,
    Diamonds,
    Video,
    Vip,
    Shards,

    /// <summary>The song is sold with its album alone.</summary>
    Album,
}

/// <summary>How this player gets to play a song: the control that its card shows, with the level, the price or the album's id.</summary>
public readonly record struct SongOffer(SongAccess Access, int Amount = 0)
{
    public bool IsOpen => Access == SongAccess.Play;

    public static SongOffer Of(ConfigSongDataItem song)
    {
        if (UnlockSongToFreePlayController.IsFreePlayAllSong) return default;
        var (player, offer) = (PlayerDataService.Instance, WithoutPasses(song));
        var isFree = player.GetVipPass() || (offer.Access is SongAccess.Level or SongAccess.Video && player.GetUnLockAllFreeSongs());
        return isFree ? default : offer;
    }

    /// <summary>The offer that holds when memberships and free hours have run out.</summary>
    public static SongOffer WithoutPasses(ConfigSongDataItem song)
    {
        var player = PlayerDataService.Instance;
        if (player.IsSongPurchased(song)) return default;
        if (player.GetSongData(song)?.unlockMethod == (int)UNLOCK_METHOD.ACTION_REWARD_SONG) return default;
        song.ApplyChartSale();
        return song.Types_S switch
        {
            SongTypes.LEVEL when player.GetPlayerData().Level < song.levelUnlock => new SongOffer(SongAccess.Level, song.levelUnlock),
            SongTypes.UNLOCK_BY_VIDEO or SongTypes.PACK_VIDEO or SongTypes.VIDEO_REWARD => new SongOffer(SongAccess.Video),
            SongTypes.COIN or SongTypes.PACK_COIN => Priced(SongAccess.Coins, song),
            SongTypes.RUBY or SongTypes.PACK_DIAMOND => Priced(SongAccess.Diamonds, song),
            SongTypes.VIP or SongTypes.PREMIUM => new SongOffer(SongAccess.Vip),
            SongTypes.SONG_SHARD => new SongOffer(SongAccess.Shards),
            SongTypes.PACK or SongTypes.POPULAR or SongTypes.PACK_POPULAR or SongTypes.PACK_POPULAR_NOR => WithAlbum(song),
            _ => default,
        };
    }

    private static SongOffer WithAlbum(ConfigSongDataItem song) =>
        ConfigManager.Instance.configSongPack?.GetPackContanSongId(song.GetCorrectSongId()) is { TypeP: not TypesPack.FREE } pack
        && !PlayerDataService.Instance.IsBoughtPack(pack.id) ? new SongOffer(SongAccess.Album, pack.id) : default;

    private static SongOffer Priced(SongAccess currency, ConfigSongDataItem song) =>
        DiscountSongsService.Instance.RequestPriceSong(song) is > 0 and var price ? new SongOffer(currency, price) : default;
}
