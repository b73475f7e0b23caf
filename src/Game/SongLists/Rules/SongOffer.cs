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
}

/// <summary>How this player gets to play a song: the control that its card shows, with the level or the price.</summary>
public readonly record struct SongOffer(SongAccess Access, int Amount = 0)
{
    public bool IsOpen => Access == SongAccess.Play;

    public static SongOffer Of(ConfigSongDataItem song)
    {
        var player = PlayerDataService.Instance;
        if (UnlockSongToFreePlayController.IsFreePlayAllSong || player.IsSongPurchased(song)) return default;
        if (player.GetSongData(song)?.unlockMethod == (int)UNLOCK_METHOD.ACTION_REWARD_SONG) return default;
        song.ApplyChartSale();
        var offer = song.Types_S switch
        {
            SongTypes.LEVEL when player.GetPlayerData().Level < song.levelUnlock => new SongOffer(SongAccess.Level, song.levelUnlock),
            SongTypes.UNLOCK_BY_VIDEO or SongTypes.PACK_VIDEO or SongTypes.VIDEO_REWARD => new SongOffer(SongAccess.Video),
            SongTypes.COIN or SongTypes.PACK_COIN => Priced(SongAccess.Coins, song),
            SongTypes.RUBY or SongTypes.PACK_DIAMOND => Priced(SongAccess.Diamonds, song),
            SongTypes.VIP or SongTypes.PREMIUM => new SongOffer(SongAccess.Vip),
            _ => default,
        };
        var isFree = player.GetVipPass() || (offer.Access is SongAccess.Level or SongAccess.Video && player.GetUnLockAllFreeSongs());
        return isFree ? default : offer;
    }

    private static SongOffer Priced(SongAccess currency, ConfigSongDataItem song) =>
        DiscountSongsService.Instance.RequestPriceSong(song) is > 0 and var price ? new SongOffer(currency, price) : default;
}
