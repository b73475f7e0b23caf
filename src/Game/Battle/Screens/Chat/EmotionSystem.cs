using Starlume.Engine;

namespace Starlume;

/// <summary>
/// The emotions on one player's card: those that the player sends, and those that come by themselves when the player rises, falls,
/// stays in a place or is out. The card calls <see cref="Tick"/> and <see cref="Tick2"/> in each frame.
/// </summary>
public sealed class EmotionSystem(EmotionComponent emotionComp, EmotionGFXComponent emotionGfxComp)
{
    public const string CRY_ID = "Cry";
    public const string SMILE_ID = "Smile";
    public const string COMON_ID = "Comon";
    public const string ANGRY_ID = "Angry";

    public const float ShowTime = 2;

    private bool isShow;

    /// <summary>The player's place in the running game; 1 leads.</summary>
    public int Rank { get; private set; }

    public float CurrentShowTime { get; private set; }

    private static bool IsOn => ABTestManager.Instance.ABTestNextEvolution.isUsingEmoticon;

    private Node Face => emotionGfxComp.animator.Node;

    /// <param name="isPass">It was sent or caused by a change of place: the next of these has to wait.</param>
    public void ShowEmotion(EmotionType type, bool isPass)
    {
        if (!StartShowEmotion()) return;
        var (trigger, name) = type switch
        {
            EmotionType.Cry => (CRY_ID, "sad"),
            EmotionType.Laughing => (SMILE_ID, "happy"),
            EmotionType.Comon => (COMON_ID, "comeon"),
            EmotionType.Angry => (ANGRY_ID, "angry"),
            _ => ("", ""),
        };
        if (trigger.Length > 0)
        {
            emotionGfxComp.animator.Play(trigger);
            AnalyticsHelper.LogEmoSent(name);
        }

        if (isPass) emotionComp.CurrentPassCooldown = emotionComp.PassCooldown;
    }

    public void ShowDieEmotion() => ShowEmotion(Rand.Value <= 0.5f ? EmotionType.Angry : EmotionType.Cry, isPass: true);

    public void UpdateSid(string sid, int rank)
    {
        Rank = rank;
        if (!string.Equals(sid, emotionComp.CurrentSid, StringComparison.Ordinal)) emotionComp.RankTimer = 0;
        emotionComp.CurrentSid = sid;
    }

    /// <summary>Makes room for an emotion; returns false where emotions are switched off.</summary>
    public bool StartShowEmotion()
    {
        Face.Active = IsOn;
        if (!IsOn) return false;
        isShow = true;
        CurrentShowTime = 0;
        return true;
    }

    /// <summary>For as long as the player plays.</summary>
    public void Tick()
    {
        CountDown(ref emotionComp.CurrentFirstPlaceCD);
        CountDown(ref emotionComp.CurrentPassCooldown);
        CountDown(ref emotionComp.CurrentNotFirstPlaceCD);
        if (Rank == 1)
            TickPlace(emotionComp.TimeInFirstPlace, ref emotionComp.CurrentFirstPlaceCD, emotionComp.FirstPlaceCooldown,
                EmotionType.Laughing);
        else
            TickPlace(emotionComp.TimeNotInFirstPlace, ref emotionComp.CurrentNotFirstPlaceCD, emotionComp.NotFirstPlaceCooldown,
                EmotionType.Comon);
    }

    /// <summary>Takes an emotion away when its time is over.</summary>
    public void Tick2()
    {
        if (!isShow) return;
        CurrentShowTime += Clock.Delta;
        if (CurrentShowTime < ShowTime) return;
        isShow = false;
        Face.Active = false;
    }

    private static void CountDown(ref float seconds)
    {
        if (seconds > 0) seconds -= Clock.Delta;
    }

    /// <summary>At its end the timer waits for the cooldown, which may be the longer of the two.</summary>
    private void TickPlace(float time, ref float cooldown, float pause, EmotionType emotion)
    {
        emotionComp.RankTimer = Math.Min(emotionComp.RankTimer + Clock.Delta, time);
        if (emotionComp.RankTimer < time || cooldown > 0) return;
        ShowEmotion(emotion, isPass: false);
        cooldown = pause;
        emotionComp.RankTimer = 0;
    }
}
