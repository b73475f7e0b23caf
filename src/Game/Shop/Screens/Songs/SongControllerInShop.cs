using Starlume.Engine;

namespace Starlume;

/// <summary>The song shop's list: the songs for diamonds and coins that the player lacks. A member lacks none.</summary>
public sealed class SongControllerInShop : Component
{
    public UiList wrap = null!;
    public Node empty = null!;
    public UiText emptyText = null!;
    [NotAuthored] public List<ConfigSongDataItem>? datasong;

    public static bool IsBought(string id) => PlayerDataService.Instance.IsSongPurchased(id);

    public override void OnEnable()
    {
        // The shop and the day's offer open above the list, and may sell its songs too.
        this.Listen(MessageBusType.ProductPurchased, Reload);
        this.Listen(MessageBusType.OnBuySong, Reload);
        DayPass.Follow(this, Reload);
        Reload();
    }

    public void InitNewData()
    {
        var count = datasong?.Count ?? 0;
        empty.Active = count == 0;
        emptyText.SetKey(PlayerDataService.Instance.GetVipPass() ? "pack.yours" : "store.sold_out");
        if (wrap.Count == 0) wrap.Show(count, InitItem);
        else wrap.SetCount(count);
    }

    public Node InitItem(UiList list, int index)
    {
        var row = list.NewRow("Song").Need<SongItemShop>();
        row.songBought -= SongBought;
        row.songBought += SongBought;
        row.ResetUI(datasong![index], index + 1);
        return row.Node;
    }

    /// <summary>The question also keeps a double click from buying the song that moves up.</summary>
    public void SongBought(ConfigSongDataItem song)
    {
        datasong?.Remove(song);
        InitNewData();
        BuySongPopUpInShop.Open(song);
    }

    private void Reload()
    {
        if (PlayerDataService.Instance.GetVipPass()) datasong = null;
        else datasong ??= ConfigManager.Instance.configSongData?.GetSongListFilter(SongListTabType.PREMIUM, ConfigSongData.EveryCategory);
        // A link may have opened a song for good that was never bought.
        datasong?.RemoveAll(static song => SongOffer.WithoutPasses(song).IsOpen);
        InitNewData();
    }
}
