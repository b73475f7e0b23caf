/*
 * Fills one row of a song's board, either from a friend's record through InitUI or from a
 * worldwide record through InitUIGlobal. Both first call Prepare, which clears what the row showed
 * before and draws a placeholder when there is no record. They then set their own parts and leave
 * flag, rank, name and score to ResetUI. IsMultiplied decides whether the multiplier label shows
 * and how scores and far ranks are written.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>One player on a song's board (template "Boards/SongRow"): a friend with stars or crowns, or anybody with a level.</summary>
public class LevelRankingSongItemView_UI : RankRow
{
    /// <summary>With multipliers, ranks beyond this are shown as a percentage.</summary>
    private const int LastExactRank = 1000;

    public UiText lbScore = null!;
    public UiText multiplierTxt = null!;
    public UiText lbLv = null!;
    public List<UiImage> starBar = [];

    /// <summary>The star, then the crown.</summary>
    public List<Sprite> starAndCrown = [];

    public Color starAndCrownHideColor;

    public Node lvObj => lbLv.Node;

    protected virtual bool IsMultiplied => MultiplierSystem.Instance.IsUsingMultiplier;

    /// <summary>Without a record, the row stands for a player who has none.</summary>
    public void InitUI(InfoPlayerInSong? record, int rank)
    {
        // Prepare has already drawn the placeholder when it returns false.
        if (!Prepare(record, showsLevel: false)) return;
        // With multipliers the better of the two scores counts: 500 plain and 750 multiplied give
        // 750, but 500 when multipliers are off.
        var score = IsMultiplied ? Math.Max(record.score, record.scoreMult) : record.score;
        multiplierTxt.Text = $"×{Math.Max(1, record.multiplier)}";
        // One crown outranks any stars: crown 1 with star 3 lights a single crown.
        ShowPlayerRank(record.crown >= 1 ? record.crown : record.star, isCrown: record.crown >= 1);
        ResetUI(record.country, record.player_id, rank, record.player_name, record.isVip, score);
        // Must follow ResetUI, which would otherwise leave a score of zero as "0".
        if (score < 1) lbScore.Text = "-";
    }

    public void InitUIGlobal(UserGlobalBySong? record)
    {
        if (!Prepare(record, showsLevel: true)) return;
        // The 1 is written back into the record, so the record itself changes, not just the label.
        if (record.multiplier == 0) record.multiplier = 1;
        multiplierTxt.Text = $"×{record.multiplier}";
        lbLv.Text = LevelText(record.level);
        ResetUI(record.country, record.facebook_id, record.rank, record.facebook_name, record.isVip, record.score);
    }

    public void ResetUI(string? country, string player_id, int rank, string player_name, int isVip, int score)
    {
        AddFlag(country);
        // With multipliers, rank 1000 still gets no replacement text, while 1001 gets the
        // interpolated one.
        ShowRank(rank, rank > LastExactRank && IsMultiplied ? GlobalService.Instance.InterpolateRankToString(rank) : null);
        ShowPlayer(player_id, player_name, isVip);
        lbScore.Text = score.ToString("N0");
    }

    /// <summary>
    /// Switches the icons back on after Prepare hid them. A count of 2 on three icons leaves two
    /// white and one in the hide colour; a count above the number of icons lights them all.
    /// </summary>
    public void ShowPlayerRank(int count, bool isCrown)
    {
        foreach (var (index, icon) in starBar.Index())
        {
            icon.Enabled = true;
            icon.Sprite = starAndCrown[isCrown ? 1 : 0];
            icon.Color = index < count ? Color.White : starAndCrownHideColor;
        }
    }

    public void HideAllRank()
    {
        foreach (var icon in starBar) icon.Enabled = false;
    }

    /// <summary>
    /// Rows come from a recycling list, so each part that another player may have left behind is
    /// set or hidden here, even for a null record. Returns true only with a record, which lets
    /// callers use it without a further null check.
    /// </summary>
    private bool Prepare([System.Diagnostics.CodeAnalysis.NotNullWhen(true)] SongDataRanking? record, bool showsLevel)
    {
        Node.Active = true;
        lvObj.Active = showsLevel && record != null;
        HideAllRank();
        multiplierTxt.Node.Active = IsMultiplied && record != null;
        if (record != null) return true;
        AddFlag(null);
        ShowRank(0, "-");
        ShowPlayer(null, Localization.Get("569"), 0);
        lbScore.Text = "-";
        return false;
    }
}
