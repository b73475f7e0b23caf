namespace Starlume;

/// <summary>What the player wears and has unlocked in the cosmetic shop.</summary>
public class ShopData
{
    public int currentTileId = 101;
    public int currentThemeId = 201;
    public List<ShopItemProgress> shopItemProgress = [];

    public ShopItemProgress? GetItemProgress(int id) => shopItemProgress.Find(item => item.itemId == id);

    /// <summary>One more video was watched for an item. The caller saves.</summary>
    public void UpdateProgressAd(int id) => Store(id, Math.Min(GetItemProgress(id)?.progressAmount ?? 0, int.MaxValue - 1) + 1);

    public void ForceFullUnlock(int id) => Store(id, int.MaxValue);

    /// <summary>Of each item, the copy with more watched videos counts.</summary>
    public void TakeUnlocked(ShopData other)
    {
        foreach (var item in other.shopItemProgress)
            if (item.progressAmount > (GetItemProgress(item.itemId)?.progressAmount ?? 0)) Store(item.itemId, item.progressAmount);
    }

    /// <summary>The share of an item's videos that were watched, in whole tenths.</summary>
    public float GetProgressInPercentage(ConfigCosmeticsShopModel item) =>
        GetItemProgress(item.id) is { progressAmount: > 0 and var watched } && item.amount > 0 ? watched * 10L / item.amount / 10f : 0;

    private void Store(int id, int progress)
    {
        if (GetItemProgress(id) is { } record) record.progressAmount = progress;
        else shopItemProgress.Add(new ShopItemProgress { itemId = id, progressAmount = progress });
    }
}

public class ShopItemProgress
{
    public int itemId;
    public int progressAmount;
}
