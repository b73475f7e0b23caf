using Starlume.Engine;
using Zelltone.Playlist.UI;

namespace Starlume;

/// <summary>Decides when the player is asked for a rating, and remembers the answer.</summary>
public static class RatingRequest
{
    public const string Later = "LATER";
    public const string Rated = "CLOSED";
    public const string Dislike = "DISLIKE";

    private const string DueKey = "NUMSONGSLATER";
    private const string TooltipKey = "showedTooltip";
    private const string CountKey = "accumulated_count";

    private static RatingModel Pacing => ConfigManager.Instance.configsFrb.rating_pop_up;

    /// <summary>Queues the rating popup when it is due. The home calls it after a result.</summary>
    public static void Check()
    {
        if (StackViewController.Instance.IfAlive()?.IsEmpty() == false) return;
        var answer = Prefs.GetString(GameConsts.RatingKey);
        if (answer is not ("" or Later)) return;
        if (answer == Later && Prefs.GetInt(TooltipKey) == 0)
        {
            Prefs.SetInt(TooltipKey, 1);
            MessageBus.Annouce(new Message(MessageBusType.ShowToolTip));
        }

        if (GlobalService.Instance.CountSongStart >= (answer == Later ? Prefs.GetInt(DueKey, 2) : Pacing.fist_show))
            SceneManager.Instance.RegisterPopupFlowShow(Scenes.RateMessagePopup, StackPopUpShowFlow.Rating);
    }

    /// <summary>Stores an answer, unless the player has rated already.</summary>
    public static void Store(string answer)
    {
        if (Prefs.GetString(GameConsts.RatingKey) == Rated) return;
        // The profile offers the rating too, while a request may still wait for the home.
        if (answer != Later) SceneManager.Instance.RemovePopupFlowShow(Scenes.RateMessagePopup);
        if (answer != Rated) Prefs.SetInt(DueKey, GlobalService.Instance.CountSongStart + Pacing.re_open_after);
        Prefs.SetString(GameConsts.RatingKey, answer);
        Prefs.Save();
    }

    /// <summary>Sends "popup_rating" with the stored count that the rating and the feedback share.</summary>
    public static void LogCounted(params SdkParameter[] parameters)
    {
        var count = Prefs.GetInt(CountKey) + 1;
        GlobalService.Instance.accumulated_count = count;
        Log(count, parameters);
        Prefs.SetInt(CountKey, count);
        Prefs.Save();
    }

    public static void Log(int count, params SdkParameter[] parameters) =>
        MyFireBaseAnalytic.Instance.FirebaseLogEvent("popup_rating", [.. parameters, new(CountKey, count)]);
}
