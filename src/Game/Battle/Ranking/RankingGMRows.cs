/*
 * Gives testers one action that fetches the avatar ids and stores them as owned.
 */
namespace Starlume;

/// <summary>The testers' rows for battle seasons.</summary>
internal sealed class RankingGMRows : IGMRows
{
    public IEnumerable<GMRow> Rows => [new GMCall(GMGroup.Player, "Own all battle avatars", OwnAllAvatars)];

    private static void OwnAllAvatars() => APIRankingController.Instance.GetAllAvatarID(avatars =>
    {
        // A null list adds nothing, and AddAvatar skips empty or owned ids.
        foreach (var avatar in avatars ?? []) APIRankingController.Instance.RankingData.AddAvatar(avatar);
        PlayerDataService.Instance.ForceSave(true);
    });
}
