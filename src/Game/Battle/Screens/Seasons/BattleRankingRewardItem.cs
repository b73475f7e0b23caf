/*
 * Fills one row of the season reward popup, plus the box that shows a rank frame with its medal.
 * InitUI picks the visual state from the reward's type, then sets a title key and a text; frame
 * and avatar rewards also load pictures. Each picture load reports back through
 * BattleRankingRewardPopup.Announce, which the popup counts before it reveals the rows, while
 * coins, diamonds and VIP days load nothing here and report nothing.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>The kinds of a season's rewards. The item's states have these names.</summary>
public enum TYPE_REWARD { coin = 0, diamond = 1, vip_pass_day = 2, rank_frame = 3, avatar = 4 }

/// <summary>One reward of a season.</summary>
public sealed class BattleRankingRewardItem : Component
{
    /// <summary>The avatar's picture.</summary>
    public UiImage icon = null!;
    public UiText titleRewardTxt = null!;
    public UiText rewardTxt = null!;
    public FrameBox frameBox = null!;
    public UiStates state = null!;

    /// <summary>
    /// The parts of rank_frame, split at commas: index 0 is the frame, index 1 the medal. InitUI
    /// fills it, so the two address getters depend on that call.
    /// </summary>
    private string[] _frames = [];

    public void InitUI(ResultDataUserSeason season, TYPE_REWARD type, string avatar)
    {
        var reward = season.data ?? new();
        _frames = reward.rank_frame.Split(',');
        // The enum member's name is the state's name, so renaming a member would break this
        // lookup.
        state.Set($"{type}", animated: false);
        switch (type)
        {
            case TYPE_REWARD.coin:
                Show("946", $"x{reward.coin}");
                break;
            case TYPE_REWARD.diamond:
                Show("943", $"x{reward.diamond}");
                break;
            case TYPE_REWARD.vip_pass_day:
                // Two or more days go into a text with the number; a single day has its own text
                // with an English fallback.
                Show("947", reward.vip_pass_day > 1 ? Localization.Get("916", reward.vip_pass_day)
                    : Localization.GetOr("923", "VIP PASS 1 DAY"));
                break;
            case TYPE_REWARD.rank_frame:
                Show("944", $"{Localization.GetOr("881", "RANK")} {season.final_rank}");
                frameBox.UpdateUI(GetUrlFrame(), GetUrMedal(), season.final_rank);
                break;
            default:
                Show("945", Localization.Upper(BattleAvatars.KindOf(avatar)));
                LoadAvatar(APIRankingController.GetUrlAvatar(avatar));
                break;
        }
    }

    public void Active() => Node.Active = true;

    public void DeActive() => Node.Active = false;

    /// <summary>The address of the frame; empty without one.</summary>
    public string GetUrlFrame() => BattleAvatars.FrameUrl(_frames.ElementAtOrDefault(0));

    /// <summary>The address of the medal on the frame; empty without one.</summary>
    public string GetUrMedal() => BattleAvatars.FrameUrl(_frames.ElementAtOrDefault(1));

    public void LoadAvatar(string url) => PictureView.On(icon).Show(url, () => BattleRankingRewardPopup.Announce(this));

    private void Show(string title, string reward)
    {
        titleRewardTxt.Key = title;
        rewardTxt.Text = reward;
    }
}

/// <summary>The frame that a season has given, with its medal and the rank.</summary>
public sealed class FrameBox : Component
{
    public UiImage frame = null!;
    public UiImage medal = null!;
    public UiText rankTxt = null!;

    /// <param name="urlFrame">Either address may be empty.</param>
    public void UpdateUI(string urlFrame, string urlMedal, int rank)
    {
        // Hidden first, so that a frame without a medal shows none; LoadMedal turns it on again.
        medal.Node.Active = false;
        rankTxt.Text = $"{rank}";
        // An empty address starts no load and so reports nothing, in line with the popup's total,
        // which skips empty ids: "f,m" counts 2, "f" counts 1.
        if (urlFrame.Length > 0) LoadFrame(urlFrame);
        if (urlMedal.Length > 0) LoadMedal(urlMedal);
    }

    public void LoadFrame(string url) => PictureView.On(frame).Show(url, () => BattleRankingRewardPopup.Announce(this));

    public void LoadMedal(string url)
    {
        medal.Node.Active = true;
        PictureView.On(medal).Show(url, () => BattleRankingRewardPopup.Announce(this));
    }
}
