/*
 * Gives access to the records nested in sync_local_data, where Made creates a missing one on first
 * use. ActiveVipPassByDay sets the end of the VIP pass and CheckVipPassByDay compares it with the
 * clock. Two song-start counts go with the pass, and -1 in either means that none is noted.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>State inside <see cref="SyncLocalData"/>, above all the VIP pass that runs for some hours.</summary>
public partial class PlayerDataModel
{
    public int TotalDayLoginVip
    {
        get
        {
            if (sync_local_data.total_day_login_vip < 0)
                Store(ref sync_local_data.total_day_login_vip, 0);
            return sync_local_data.total_day_login_vip;
        }
        set => Change(ref sync_local_data.total_day_login_vip, value);
    }

    public LocalRankBMData BattleModeRanking
    {
        get
        {
            var ranking = Made(ref sync_local_data.battleModeRanking);
            // Each read puts a new collection without repeats into the record, so one kept from an
            // earlier read is no longer the record's own.
            ranking.allAvatar = [.. ranking.allAvatar.Distinct()];
            return ranking;
        }
    }

    public VipPassByDayData VipPassByDayData => Made(ref sync_local_data.vipPassByDayData);

    public ShopData ShopData => Made(ref sync_local_data.shopData);

    /// <summary>
    /// Goes by the end alone and not by isActiveVip, which does not change when the time runs out.
    /// </summary>
    public bool CheckVipPassByDay() => VipPassByDayData.expiryDay > Clock.Now;

    public DateTime GetDateStartVipPassByDay() => VipPassByDayData.expiryDay;

    /// <summary>Starts the pass, or lengthens the running one.</summary>
    public void ActiveVipPassByDay(int hour)
    {
        var pass = VipPassByDayData;
        pass.isActiveVip = true;
        // The server's time, in the zone of the clock that ends the pass.
        var now = GlobalService.Instance.GetCurrentServerTimeWithTimeZone();
        // At 15:00, 2 more hours move an end of 18:00 to 20:00, while a pass that ended at 10:00
        // now ends at 17:00.
        pass.expiryDay = (pass.expiryDay > now ? pass.expiryDay : now).AddHours(hour);
        SetSongStartHasVipPass(reset: false);
        SetSongStartExpireVipPass(reset: true);
        // The pass was changed directly above, so the profile is marked here, before listeners
        // hear of it.
        NeedSave();
        MessageBus.Annouce(new Message(MessageBusType.ActiveVipPassByDay));
    }

    public void SetSongStartHasVipPass(bool reset) => Store(ref VipPassByDayData.songStartHasVipPass, SongStartsOr(reset));

    public void SetSongStartExpireVipPass(bool reset) => Store(ref VipPassByDayData.songStartExpireVipPass, SongStartsOr(reset));

    public int GetSongStartHasVipPass() => VipPassByDayData.songStartHasVipPass;

    public int GetSongStartExpireVipPass() => VipPassByDayData.songStartExpireVipPass;

    public bool GetActiveVip() => VipPassByDayData.isActiveVip;

    public void SetDeactiveVip() => Store(ref VipPassByDayData.isActiveVip, false);

    private static int SongStartsOr(bool reset) => reset ? -1 : GlobalService.Instance.GetSongStartTotal(addOne: false);

    private T Made<T>(ref T? record)
        where T : class, new()
    {
        if (record is null)
            Store(ref record, new T());
        return record!;
    }
}
