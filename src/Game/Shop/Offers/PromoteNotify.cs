/*
 * Recounts the unplayed songs of the player's packs half a second after being enabled, and again
 * whenever a login, a claimed reward, a bought song or a delivered pack or membership may have
 * changed the number. Each recount goes through the whole song table and raises OnChanged even if
 * the number is the same.
 */
using System.Globalization;
using Starlume.Engine;

namespace Starlume;

/// <summary>Counts the songs of the player's own albums that were never played.</summary>
public class PromoteNotify : Component
{
    public const float waitForInitFirstDataSong = 0.5f;

    public event Action<int>? OnChanged;

    private static PlayerDataService Player => PlayerDataService.Instance;

    public static bool IsBought(string songId) => Player.IsSongPurchased(songId);

    public override void OnEnable()
    {
        Tween.Call(this, waitForInitFirstDataSong, WhileEnabled(UpdateState));
        this.Listen(MessageBusType.LogedintoServer, UpdateState);
        this.Listen(MessageBusType.AmazonClaimReward, UpdateState);
        // A pack for diamonds is not a delivered product.
        this.Listen(MessageBusType.OnBuySong, UpdateState);
        this.Listen(MessageBusType.ProductPurchased, message =>
        {
            // The name is matched by a case-sensitive part of it; other products cause no recount.
            if (message.data?.ToString() is { } name && (name.Contains("songpack") || name.Contains("VIP"))) UpdateState();
        });
    }

    public virtual void UpdateState() => OnChanged?.Invoke(ConfigManager.Instance.configSongData?.GetAllSong().Count(IsWaiting) ?? 0);

    private static bool IsWaiting(ConfigSongDataItem song)
    {
        if (song.Types_S is not (SongTypes.PACK or SongTypes.POPULAR or SongTypes.PACK_POPULAR or SongTypes.PACK_POPULAR_NOR)) return false;
        var id = song.id.ToString(CultureInfo.InvariantCulture);
        // A song without a pack does not count, and membership stands in for buying the pack only
        // while CanUnlockPack is true.
        return !Player.GetPlayerData().GetPlayerSongData(id, out _)
            && ConfigManager.Instance.configSongPack?.GetPackContanSongId(id) is { } pack
            && (Player.IsBoughtPack(pack.id) || (VipSubcriptionCtrl.CanUnlockPack && Player.GetVipPass()));
    }
}
