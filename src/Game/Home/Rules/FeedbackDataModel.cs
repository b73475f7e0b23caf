/*
 * Carries the localized texts and the type with which one feedback popup serves two purposes. The
 * factories differ only in the type and the text keys they pass to Of.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>The texts and the purpose of the feedback popup.</summary>
public sealed class FeedbackDataModel
{
    public const string UserFeedback = "UserFeedback";
    public const string SongRequest = "SongRequest";

    public string title = "";
    public string subtitle = "";
    public string buttonLabel = "";
    public string type = "";

    public static FeedbackDataModel ForFeedback() => Of(UserFeedback, "58", "59", "62");

    public static FeedbackDataModel ForSongRequest() =>
        Of(SongRequest, "pu_requestsong_title", "pu_requestsong_subject", "pu_requestsong_btn");

    /// <summary>
    /// The texts are looked up once, at creation, so a model made before a change of language keeps
    /// the old ones. The type is stored untranslated, so it can be compared with the constants.
    /// </summary>
    private static FeedbackDataModel Of(string type, string title, string subtitle, string button) =>
        new()
        {
            type = type,
            title = Localization.Get(title),
            subtitle = Localization.Get(subtitle),
            buttonLabel = Localization.Get(button),
        };
}
