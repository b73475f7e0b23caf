/*
 * Draws the word hunt's card from what WordHuntManager holds at the moment Show runs. It keeps no
 * copy and listens to no event, so a collected letter or a claim appears here after the next Show.
 * Show spells the word, fills the days of the round through ShowDay and picks the hint. Spell is
 * static and also serves the row of letters in the reward popup.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>The word hunt on the quest tab: today's letters and the rewards of the round.</summary>
public sealed class WordHuntCard : Component
{
    private const int SongsBeforeLetters = 2;

    public Node letters = null!;
    public Node days = null!;
    public UiText hint = null!;
    public TimeLeftLabel time = null!;
    public Node go = null!;
    public Node claim = null!;

    private static WordHuntManager Hunt => WordHuntManager.Instance;

    /// <summary>Spells the word in a row of letter tiles, with the collected ones lit.</summary>
    public static void Spell(Node row)
    {
        // Collected letters are used up from left to right, so a repeated letter lights one tile
        // per copy: for HELLO with one L collected, index 2 is found and index 3 is missing.
        var missing = Hunt.GetLettersToCollect().Positions;
        row.Fill([.. Hunt.word.Index()], (tile, letter) =>
        {
            tile.GetInChildren<UiText>()!.Text = letter.Item.ToString();
            tile.Need<UiStates>().Set(missing.Contains(letter.Index) ? "Missing" : "Found", animated: false);
        });
    }

    public void Show()
    {
        Node.Active = ABTestManager.Instance.ABTestWordHunt.enabled && Hunt.word.Length > 0;
        if (!Node.Active) return;
        Spell(letters);
        days.Fill([.. Enumerable.Range(0, WordHuntManager.Days)], ShowDay);
        time.End = WordHuntManager.End;
        go.Active = !Hunt.IsComplete;
        claim.Active = Hunt.IsRewardClaimable;
        // A claimable word is also complete, so it must be tested first.
        hint.Key = Hunt.IsRewardClaimable ? "hunt.complete"
            : Hunt.IsComplete ? "hunt.tomorrow"
            : GlobalService.Instance.GetSongStartTotal(addOne: false) < SongsBeforeLetters ? "hunt.soon" : "hunt.hint";
    }

    [Bindable]
    public void OnGo() => QuestManager.Navigate(MissionKind.SongListPath);

    [Bindable]
    public void OnClaim() => Hunt.ShowRewardPopup(WordHuntLocation.wordhunt, forceSong: false);

    [Bindable]
    public void OnInfo() => SceneManager.Instance.OpenPopup(Scenes.WordHuntInfoPopup);

    private static void ShowDay(Node cell, int cycle)
    {
        if (WordHuntManager.RewardsOf(cycle) is not [var reward, ..])
        {
            cell.Active = false;
            return;
        }

        cell.Need<QuestRewardView>().Show(reward);
        var today = WordHuntManager.Cycle;
        // A claim outranks the date. With today at 2, an unclaimed 1 is Missed and an unclaimed 4
        // is Later.
        var state = WordHuntManager.IsClaimed(cycle) ? "Claimed" : cycle == today ? "Today" : cycle < today ? "Missed" : "Later";
        cell.Need<UiStates>().Set(state, animated: false);
    }
}
