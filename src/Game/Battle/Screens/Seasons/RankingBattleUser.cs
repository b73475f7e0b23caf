using Starlume.Engine;

namespace Starlume;

/// <summary>A player of a season's board, on the base of all ranked lists.</summary>
public class RankingBattleUser : RankRow
{
    public const string NO_DATA = "--";

    public UiText playerLvl = null!;
    public UiText playerPoint = null!;

    public RankingBattleModeModel? Data { get; private set; }

    public virtual void SetData(RankingBattleModeModel row)
    {
        Data = row;
        var hasPlace = row is { battlePoints: not 0, rank: not 0 };
        ShowRank(hasPlace ? row.rank : 0, hasPlace ? null : NO_DATA);
        playerPoint.Text = hasPlace ? $"{row.battlePoints}" : NO_DATA;
        playerLvl.Text = LevelText(row.level);
        // A guest's own row keeps the template's text; a row that is used again must not keep another player's name.
        if (row.name.Length > 0 || row.id.Length > 0) lblUserName!.Text = row.name;
        vipUser.IfAlive()?.Active = row.isVip;
        vsMe.Set(row.id.Length > 0 && row.id == OwnId ? 1 : 0, animated: false);
        AddFlag(row.country);
        var picture = PictureView.On(avatar);
        picture.defaultSprite = defaultAvatar;
        picture.Show(row.id.Length > 0 ? BattleAvatars.PictureOf(row.avatar, row.id) : null);
    }
}

/// <summary>The older board's heading of a tier, with what its places win.</summary>
public sealed class RankPromotion : Component
{
    public UiText title = null!;
    public UiText content = null!;

    public void SetData(RankingBattleModeModel row)
    {
        title.Text = row.id;
        content.Text = row.name.TrimEnd();
    }
}
