/*
 * Supplies JSON texts as compile-time constants: a haptic setting, two mission lists, a reward
 * list and a survey. Nothing here parses them, so a lost comma or a misspelt field still compiles
 * and shows only when the text is read. The field names are a contract with the code that reads
 * them. In these raw literals the indentation of the closing quotes is cut from each line, so no
 * line of text may be indented less than they are.
 */
namespace Starlume;

/// <summary>Defaults of the configuration keys that hold a whole JSON text.</summary>
internal static class DefaultTexts
{
    /// <summary>
    /// Must stay constant, because DemographicSurvey is a constant and can only be built from
    /// constants. The closing slash is needed, as the picture names are appended directly.
    /// </summary>
    private const string GenreCovers = Deployment.ContentHost + "SongCover/genre_tutorial_cover/";

    /// <summary>
    /// A single object, unlike the mission and reward templates, which are arrays, so it has to be
    /// read into a different shape.
    /// </summary>
    public const string LongNoteHaptic =
        """
        {"intensity":0.4,"sharpness":0,"interval":0.1}
        """;

    public const string MissionTemplate1 =
        """
        [
          {"mission":1,"values":[5]},
          {"mission":2,"values":[10]},
          {"mission":4,"values":[5]},
          {"mission":9,"values":[3]},
          {"mission":12,"values":[3]},
          {"mission":16,"values":[2]}
        ]
        """;

    /// <summary>
    /// Shares no mission number with MissionTemplate1. Here an entry may list several values, as
    /// mission 3 does with 2, 3, 4 and 5, so readers must not count on exactly one.
    /// </summary>
    public const string MissionTemplate2 =
        """
        [
          {"mission":3,"values":[2,3,4,5]},
          {"mission":6,"values":[1]},
          {"mission":7,"values":[1]},
          {"mission":8,"values":[5]},
          {"mission":11,"values":[1000,1500,2000]},
          {"mission":13,"values":[50,100]},
          {"mission":14,"values":[1]}
        ]
        """;

    /// <summary>
    /// The two lists of an entry have equal lengths, and a change should keep them so. The third
    /// and fourth entries differ only in the order of their rewards, [4,3] and [3,4] with the same
    /// values [1,2], so sorting the rewards would make them alike. The percent fields add up to 910
    /// (four times 225 and twice 5), so they are not shares of a hundred.
    /// </summary>
    public const string RewardTemplate =
        """
        [
          {"rewards":[4],"values":[3],"percent":225},
          {"rewards":[3],"values":[3],"percent":225},
          {"rewards":[4,3],"values":[1,2],"percent":225},
          {"rewards":[3,4],"values":[1,2],"percent":225},
          {"rewards":[9],"values":[1],"percent":5},
          {"rewards":[8],"values":[1],"percent":5}
        ]
        """;

    /// <summary>
    /// The two dollar signs make single braces plain JSON, and only double braces insert a value,
    /// here the cover address. The groups' order in the list differs from their priorities, which
    /// are 1, 0 and 2. Answer id 0 is the skip button in both the gender and the age question, so
    /// it identifies an answer only together with the question; the other answer ids are unique.
    /// The age ids do not rise with age (43, 44, 40, 45, 46), so the order of the list carries the
    /// ranges, and none of them allows shuffling. In a picture name, %26 is the escaped form of an
    /// ampersand.
    /// </summary>
    public const string DemographicSurvey =
        $$"""
        {
          "surveyId":9,
          "listGroupOfQuestion":[
            {
              "groupId":1,
              "priority":1,
              "listQuestions":[
                {
                  "questionId":10,
                  "questionType":"gender",
                  "localizedId":"SURVEY_DEMO_GENDER_PROMPT_03",
                  "isOneColumn":true,
                  "answers":[
                    {"answerId":35,"localizedId":"SURVEY_DEMO_GENDER_OPTIONS_M_02","allowShuffleOrder":true},
                    {"answerId":36,"localizedId":"SURVEY_DEMO_GENDER_OPTIONS_F_02","allowShuffleOrder":true},
                    {"answerId":37,"localizedId":"SURVEY_DEMO_GENDER_OPTIONS_X_02"},
                    {"answerId":0,"localizedId":"SURVEY_DEMO_GENDER_BUTTON_SKIP_01","haveSkipFunction":true,"noBackground":true,"fontStyle":"underline"}
                  ]
                }
              ],
              "needContinueButton":true,
              "localizedId":"SURVEY_DEMO_GENDER_BUTTON_CONFIRM_01",
              "enableNextButtonBG":true,
              "hideBeforeAnswer":true
            },
            {
              "groupId":2,
              "priority":0,
              "listQuestions":[
                {
                  "questionId":8,
                  "questionType":"age",
                  "localizedId":"SURVEY_DEMO_BIRTHDATE_DECADE_PROMPT_03",
                  "isOneColumn":true,
                  "answers":[
                    {"answerId":43,"localizedId":"SURVEY_DEMO_AGE_OPTIONS_UNDER_15"},
                    {"answerId":44,"localizedId":"SURVEY_DEMO_AGE_OPTIONS_15_TO_24"},
                    {"answerId":40,"localizedId":"SURVEY_DEMO_AGE_OPTIONS_25_TO_34"},
                    {"answerId":45,"localizedId":"SURVEY_DEMO_AGE_OPTIONS_35_TO_54"},
                    {"answerId":46,"localizedId":"SURVEY_DEMO_AGE_OPTIONS_55_ABOVE"},
                    {"answerId":0,"localizedId":"SURVEY_DEMO_GENDER_BUTTON_SKIP_01","haveSkipFunction":true,"noBackground":true,"fontStyle":"underline"}
                  ]
                }
              ],
              "needContinueButton":true,
              "localizedId":"SURVEY_DEMO_AGE_BUTTON_CONFIRM_04",
              "enableNextButtonBG":true,
              "hideBeforeAnswer":true
            },
            {
              "groupId":3,
              "priority":2,
              "listQuestions":[
                {
                  "questionId":12,
                  "questionType":"genre",
                  "localizedId":"SURVEY_DEMO_GENRE_PROMPT_06",
                  "answers":[
                    {"answerId":16,"localizedId":"GENRE_POP","allowShuffleOrder":true,"styleIndex":1,"extra":"{{GenreCovers}}Pop.png"},
                    {"answerId":9,"localizedId":"GENRE_DANCE-EDM","allowShuffleOrder":true,"styleIndex":1,"extra":"{{GenreCovers}}Dance_+EDM.png"},
                    {"answerId":10,"localizedId":"GENRE_HIP-HOP-RAP","allowShuffleOrder":true,"styleIndex":1,"extra":"{{GenreCovers}}Hiphop_+Rap.png"},
                    {"answerId":19,"localizedId":"GENRE_ROCK","allowShuffleOrder":true,"styleIndex":1,"extra":"{{GenreCovers}}Rock.png"},
                    {"answerId":7,"localizedId":"GENRE_CLASSICAL","allowShuffleOrder":true,"styleIndex":1,"extra":"{{GenreCovers}}Classical.png"},
                    {"answerId":17,"localizedId":"GENRE_RNB","allowShuffleOrder":true,"styleIndex":1,"extra":"{{GenreCovers}}R%26B.png"},
                    {"answerId":2,"localizedId":"GENRE_INDIE-ALTERNATIVE","allowShuffleOrder":true,"styleIndex":1,"extra":"{{GenreCovers}}Indie_+Alternative.png"},
                    {"answerId":8,"localizedId":"GENRE_COUNTRY","allowShuffleOrder":true,"styleIndex":1,"extra":"{{GenreCovers}}Country.png"}
                  ]
                }
              ],
              "needContinueButton":true,
              "localizedId":"SURVEY_DEMO_GENRE_BUTTON_CONFIRM_01",
              "enableNextButtonBG":true,
              "hideBeforeAnswer":true,
              "localizedIdAddition":"SURVEY_DEMO_GENRE_NUDGE_03"
            }
          ]
        }
        """;
}
