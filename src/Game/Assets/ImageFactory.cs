using Starlume.Engine;

namespace Starlume;

/// <summary>
/// The covers that cards show, one sprite for each text key, and who waits for a cover that is on its way. After a game it is
/// emptied when it holds more than the device's memory allows.
/// </summary>
public sealed class ImageFactory : MonoSingleton<ImageFactory>
{
    private static readonly Dictionary<string, Sprite> cachedSprites = [];
    private static readonly Dictionary<string, List<Action>> loadingCover = [];
    private int limitFlush = 435;

    /// <summary>The icons of rewards, by the number of their <see cref="QuestRewardType"/> minus 1.</summary>
    public static Sprite[] rewardSprites => [.. QuestReward.Emblems.Select(BuiltIn.Need<Sprite>)];

    public override void OnCreate() => limitFlush = LimitFor(Device.MemoryMegabytes);

    /// <summary>How many sprites a device of this many megabytes may hold.</summary>
    public static int LimitFor(int megabytes) => (int)MathF.Round(megabytes * 0.15f * 1.5f);

    public static bool Contains(string key) => cachedSprites.TryGetValue(key, out var sprite) && sprite.Alive();
    public static Sprite GetWithoutCheck(string key) => cachedSprites[key];
    public static Sprite TryGetSprite(string key, Texture texture) => Contains(key) ? cachedSprites[key] : CreateWithoutCheck(key, texture);
    public static Sprite CreateWithoutCheck(string key, Texture texture) => cachedSprites[key] = CreateSprite(texture);
    public static Sprite CreateSprite(Texture texture) => new Sprite(texture);

    public static bool IsLoadingQvnCover(string id) => loadingCover.ContainsKey(id);
    public static void AddToLoadingQvn(string id) => loadingCover.TryAdd(id, []);
    public static void AddLoadingCallback(string id, Action completion) => loadingCover[id].Add(completion);

    /// <summary>The cover has come, or will not: all who wait look for themselves.</summary>
    public static void RemoveLoadingQvn(string id)
    {
        if (!loadingCover.Remove(id, out var waiting)) return;
        foreach (var completion in waiting) completion();
    }

    /// <summary>After a game, when no card is on the screen.</summary>
    public static void FlushMemory()
    {
        loadingCover.Clear();
        if (cachedSprites.Count > (int)MathF.Round(Instance.limitFlush * 0.7f)) ClearTextureData();
    }

    public static void ClearTextureData()
    {
        foreach (var sprite in cachedSprites.Values)
            if (sprite.Alive() && sprite.Texture.Alive()) sprite.Texture.Destroy();
        cachedSprites.Clear();
        Resources2.Api.ClearGlobalList();
    }
}
