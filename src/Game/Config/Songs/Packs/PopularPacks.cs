using Starlume.Engine;

namespace Starlume;

/// <summary>The rotation of the popular packs: one is on offer for some days, then the next that the player has not bought.</summary>
internal static class PopularPacks
{
    private const string PositionKey = "ID_CURR_SONG_POPULAR";
    private const string HintKey = "HINT_UNLOCK_POPULAR";
    private const int SecondsInDay = 86400;

    /// <summary>The last rows of the table are never offered.</summary>
    private const int Reserved = 3;

    public static List<ConfigSongPackItem> Rotate(ConfigSongPack table, string group)
    {
        var now = (int)(Clock.UtcNow - DateTime.UnixEpoch).TotalSeconds;
        var current = Prefs.GetInt(PositionKey, -1);
        var buying = Prefs.GetInt(GameConsts.PackBeingBoughtKey, -1);
        var elapsed = (long)now - Prefs.GetInt(GameConsts.PopularPackStartKey, now);
        var packs = table.records.SkipLast(Reserved).Where(pack => pack.group_pack == group).ToList();
        var unbought = packs.FindAll(pack => !table.SongPackBought($"{pack.id}"));

        var offered = unbought.Count == 0
            ? []
            : packs.FindAll(pack => (unbought.Contains(pack) || pack.id == buying)
                && (pack.position > current || (pack.position == current && !IsOver(pack, elapsed))));
        if (offered.Count == 0)
        {
            offered = unbought;
            // Also when the same pack starts over, so that its new offer is recorded below.
            current = -1;
            Prefs.SetInt(PositionKey, current);
            if (offered.Count > 0) Prefs.SetInt(GameConsts.PopularPackStartKey, now);
        }

        offered = [.. offered.OrderBy(pack => pack.position)];
        if (offered.Count > 0 && offered[0].position != current)
        {
            Prefs.SetInt(PositionKey, offered[0].position);
            Prefs.SetInt(GameConsts.PopularPackStartKey, now);
            Prefs.SetInt(GameConsts.PackBeingBoughtKey, -1);
            Prefs.SetInt(HintKey, -1);
            MessageBus.Annouce(new Message(MessageBusType.OnChangePopular));
        }

        Prefs.Save();
        return offered;
    }

    /// <summary>An offer lasts its whole days, and then until the hours of grace are over.</summary>
    private static bool IsOver(ConfigSongPackItem pack, long elapsed)
    {
        var graceHours = ConfigManager.Instance.configsFrb.timeNextSongPopular;
        return elapsed >= (long)pack.countDownTime * SecondsInDay
            && elapsed >= (long)((graceHours / 24.0 + pack.countDownTime) * SecondsInDay);
    }
}
