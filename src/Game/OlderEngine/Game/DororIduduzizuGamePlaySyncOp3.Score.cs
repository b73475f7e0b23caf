/*
 * Turns each graded tap or held-note bonus into points, and each star or crown reached into
 * display, messages and quest reports. A tap first updates the hit and streak counts, then its
 * grade picks the points from the configuration, and the new total goes to `Counter` and the
 * display. Stars arrive separately through `EffectStar` or `ShowRecordProgress`. The totals live
 * in the static `Counter`, which `ResetGame` clears before a new game.
 */
using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>Points, and what happens at a star or crown.</summary>
public partial class DororIduduzizuGamePlaySyncOp3
{
    /// <summary>The grade of a tap.</summary>
    public const int Other = 1, Good = 2, Perfect = 3;

    private const int AllStars = 3;

    /// <summary>The smooth play in which every tap is worth the same.</summary>
    private const int EvenPoints = 3;

    /// <param name="mode">The grade of a tap, or 0 for the bonus of a held note.</param>
    /// <param name="score">The bonus.</param>
    public void IncreaseAndShowScore(int mode, int score)
    {
        if (isListenThisSong) return;
        var config = ConfigManager.Instance.configs;
        if (mode > 0) CountHit(mode == Perfect);
        // Even play levels only the points: a Good or Other tap earns `SCORE_PERFECT`, yet still
        // counts under its own grade and breaks the streak.
        var isEven = mode > 0 && ABTestManager.Instance.GetABGamePlaySmooth() == EvenPoints;
        switch (mode)
        {
            case Perfect:
                Counter.pefect++;
                score = config.SCORE_PERFECT;
                break;
            case Good:
                Counter.good++;
                score = isEven ? config.SCORE_PERFECT : config.SCORE_GREAT;
                break;
            case Other:
                Counter.bad++;
                score = isEven ? config.SCORE_PERFECT : config.SCORE_BAD;
                break;
        }

        // The argument is the new total, not the gain.
        Counter.AddScore(Counter.score + score);
        scoreDisplay.IfAlive()?.RenderNumber(Counter.score);
        animScoreDisplay.IfAlive()?.Restart();
    }

    public void EffectStar() => ShowRecordProgress(StarlumeGameplayData.Instance.Star);

    /// <param name="stars">Reached in this game: three stars, then three crowns.</param>
    public void ShowRecordProgress(int stars)
    {
        if (!isListenThisSong) Counter.star = stars;
        ShowIcons(stars);
        MessageBus.Annouce(new Message(MessageBusType.ActionPhaseBG, stars));
        // Equality, not a minimum, keeps crowns (4 to 6) from opening the endless mode and
        // reporting the quests again.
        if (stars != AllStars || IsOnline) return;
        AudioEffectManager.Instance.PlayEndLess();
        if (endLessIcon.Alive()) endLessIcon.Active = true;
        var quests = DailyQuestService.Instance;
        if (Headset.IsPluggedIn) quests.ReportDailyQuest([new(DAILYQUEST_PARAM.HEADPHONE, 1)], newSession: false);
        quests.ReportDailyQuest(
            [new(DAILYQUEST_PARAM.HIT_PERFECT, Counter.pefect), new(DAILYQUEST_PARAM.SCORE, Counter.GetQuantity(Counter.KeyScore))],
            newSession: false);
        // Read after the reports above, so that a quest they complete can light the icon.
        if (questFinishIcon.Alive() && quests.isNewCompleted) questFinishIcon.Active = true;
    }

    /// <summary>A box that the player has opened.</summary>
    public void ProcessBonusTile(NoteBonus tile)
    {
        if (tile.bonusType != NoteBonus.BonusType.Diamond) return;
        PlayerDataService.Instance.AddRuby(1, isDelay: false);
        LogActionService.Instance.logRubyReceive(1, RubyReceiveType.From_Other);
    }

    /// <summary>For the result.</summary>
    private static void CountHit(bool isPerfect)
    {
        Counter.tile_hit++;
        // Perfect, Perfect, Good, Perfect leaves a current streak of 1 and a best of 2.
        Counter.current_perfect_streak = isPerfect ? Counter.current_perfect_streak + 1 : 0;
        Counter.perfect_streak = Math.Max(Counter.perfect_streak, Counter.current_perfect_streak);
    }

    private void ShowIcons(int stars)
    {
        for (var i = 0; i < starList.Length; i++) starList[i].Active = i < stars;
        // With 4 stars the bound is 1, so the first crown lights; up to 3 it is zero or less and
        // none do.
        for (var i = 0; i < crownList.Length; i++) crownList[i].Active = i < stars - AllStars;
        animStarDisplay.IfAlive()?.Restart();
        const float rise = 24, seconds = 0.35f;
        // Both ends derive from the place cached in `OnStart`, so interrupted moves cannot shift
        // the row for good.
        MoveUtils.MoveWithEaseType(StarLocationControler, null, cacheStarLocation - new Vector2(0, rise), cacheStarLocation, null,
            Ease.OutBack, seconds);
    }
}
