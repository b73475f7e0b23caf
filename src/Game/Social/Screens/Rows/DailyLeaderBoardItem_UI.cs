/*
 * Fills a row from a daily record, then fetches its picture. InitUI writes the texts and the
 * default picture first, and DownloadFacebookAvatar replaces that picture once the download ends.
 * They share _shown, by which a late answer can tell whether the row still shows its record.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>A row of the daily challenge's board ("Ranking/DailyRow").</summary>
public sealed class DailyLeaderBoardItem_UI : RankRow
{
    public const string foldler = ResourcesManager.FLAG;

    public UiText lblScore = null!;

    private UserCollectChallengeModel? _shown;

    public UiImage topLogo => iconTop;
    public UiText lblIndexNormal => lbIndex;

    public void InitUI(int rank, UserCollectChallengeModel? record)
    {
        Node.Active = true;
        if (rank < 1) return;
        ShowRank(rank);
        // Without a record only the rank changes; name, score and picture keep their earlier
        // content.
        if (record == null) return;
        _shown = record;
        if (record.userName.Length == 0) record.userName = GlobalLeaderBoardItem_UI.Unknown;
        lblUserName!.Text = record.userName;
        lblScore.Text = record.score.ToString("N0");
        avatar.Sprite = defaultAvatar;
        vsMe.Set(record.fbId.Length > 0 && record.fbId == OwnId ? 1 : 0, animated: false);
        DownloadFacebookAvatar(record);
        AddFlag(record.country);
    }

    /// <summary>The address comes from a server, so only pictures on that server are loaded.</summary>
    public void DownloadFacebookAvatar(UserCollectChallengeModel record)
    {
        if (!record.linlAvatar.StartsWith(Deployment.Shared, StringComparison.Ordinal)) return;
        ResourceLoaderManager.Instance.DownloadSprite(record.linlAvatar, picture =>
        {
            record.avatar = picture;
            // If the row went from record A to B meanwhile, A still keeps its picture but the row
            // is left alone.
            if (_shown == record && avatar.Alive()) avatar.Sprite = picture;
        });
    }
}
