/*
 * Lists the configured seasonal packages that are still offered, each with a picture, title,
 * discount and price. Init walks the configuration and fills the container's views in order,
 * copying the template only when they run out, so it can run again after every delivery. ItemView
 * keeps the click action with its package and hands that package back to OnClick, which logs and
 * passes it to the purchase path shared by the sale popups.
 */
using System.Globalization;
using Starlume.Engine;

namespace Starlume;

/// <summary>The weekend sale in the season: a list whose entries are configured as "package,title key".</summary>
public sealed class ChristmasSalePopup : SalePopup
{
    /// <summary>Holds nothing but the views.</summary>
    public Node container = null!;
    public ItemView itemTemplate = null!;

    /// <summary>Named after the regular packages.</summary>
    public List<SpriteInfo> sprites = [];

    /// <summary>What a package holds, for its title.</summary>
    public static string getValue(StorePackage typePackageSale)
    {
        // Diamonds and keys are looked up under the regular package, so a sale package gives the
        // same amount as its regular one. A total of zero becomes an empty string, which Title
        // takes as having no amount.
        var package = typePackageSale.WithoutSale();
        var amount = IAPManager.DiamondsIn(package) + IAPManager.KeysIn(package);
        return amount > 0 ? amount.ToString(CultureInfo.InvariantCulture) : "";
    }

    public static void OnClick(object? pack)
    {
        if (pack is not StorePackage package || DoubleClick.FollowsPurchase) return;
        Promotions.CheckAndSentEvent("christmas_sale");
        buyPackage(package);
    }

    public override void Init(bool fromEnable)
    {
        // Counts the entries that passed the check, not those configured, so a skipped entry
        // leaves no gap among the views.
        var shown = 0;
        foreach (var entry in ConfigManager.Instance.configsFrb.listIAPSale_Christmas)
        {
            var parts = entry.Split(',');
            var package = ToEnum(parts[0], StorePackage.none);
            if (!IsOffered(package)) continue;
            var regular = package.WithoutSale();
            // Views are taken by position, which is why each child of the container must carry an
            // ItemView.
            var view = (shown < container.Children.Count ? container.Children[shown] : itemTemplate.Node.Copy(container)).Need<ItemView>();
            shown++;
            view.Node.Active = true;
            var sprite = sprites.Find(info => info.name == regular.ToString())?.sprite;
            // An entry without a comma has no second part and gets the general offers title.
            var title = Title(regular, parts is [_, var key, ..] ? key : "shop.offers");
            view.Set(sprite, title, IAPManager.Instance.GetPercentWeeklySale(regular, package), OnClick, package);
            view.txtPrice.IfAlive()?.Text = IAPManager.Instance.GetCurrentPriceItem(package);
        }

        // Left over from a longer list: with five views and three offers, views 3 and 4 are hidden
        // and kept for reuse.
        for (var i = shown; i < container.Children.Count; i++) container.Children[i].Active = false;
        soldOut.Active = shown == 0;
    }

    private static string Title(StorePackage regular, string key)
    {
        var (name, title) = (regular.ToString(), Localization.Get(key));
        if (!name.Contains("songpack"))
        {
            var amount = getValue(regular);
            // With an amount of 500, "{0} gems" becomes "500 gems" and "Gems" becomes "Gems: 500".
            // Without an amount the placeholder is removed and no colon is added.
            return title.Contains("{0}") || amount.Length == 0 ? title.Replace("{0}", amount) : $"{title}: {amount}";
        }

        return ConfigManager.Instance.configSongPack?.GetPackByPrice(name) is { } pack ? title.Replace("{0}", pack.albumName) : "Song Pack";
    }
}

/// <summary>A picture with up to two texts and an action for its button.</summary>
public sealed class ItemView : Component
{
    /// <summary>An item type; the description of a song pack is followed by the word for songs.</summary>
    public string type = "";
    public UiImage? view;
    public UiText? txtDescription;
    public UiText? txtDescription2;
    public UiText? txtPrice;
    [NotAuthored] public Action<object?>? OnClick;
    [NotAuthored] public object? data;

    public void Set(Sprite? sprite, string description)
    {
        view.IfAlive()?.Sprite = sprite;
        // Turned off without a sprite, so that no blank image is drawn.
        view.IfAlive()?.Enabled = sprite.Alive();
        SetDescription(description);
    }

    public void Set(Sprite? sprite, string description, string description2)
    {
        Set(sprite, description);
        txtDescription2.IfAlive()?.Text = description2;
    }

    public void Set(Sprite? sprite, string description, string description2, Action<object?>? onClick, object? clickData)
    {
        Set(sprite, description, description2);
        OnClick = onClick;
        data = clickData;
    }

    public void SetDescription(string description) =>
        txtDescription.IfAlive()?.Text = type == ItemType.UNLOCK_SONGPACK ? $"{description} {Localization.Get("566")}" : description;

    [Bindable]
    public void OnButtonClick() => OnClick?.Invoke(data);
}
