namespace Starlume;

/// <summary>The definition of the demographic survey. A text is the fallback for the localization key beside it.</summary>
public sealed class InAppSurveyWrapData
{
    public int surveyId;
    public List<InAppSurveyGroupQuestion> listGroupOfQuestion = [];
}

/// <summary>One page, with one question or several small ones.</summary>
public sealed class InAppSurveyGroupQuestion
{
    public int groupId;

    /// <summary>The highest comes first.</summary>
    public int priority;

    public List<InAppSurveyData> listQuestions = [];

    /// <summary>A tap only selects an answer, and the next button confirms the page.</summary>
    public bool needContinueButton;

    public string nextButtonText = "";
    public string localizedId = "";

    /// <summary>The guideline below the answers.</summary>
    public string additionalText = "";

    public string localizedIdAddition = "";
    public bool enableNextButtonBG;

    /// <summary>The guideline stands in for the next button until something is selected.</summary>
    public bool hideBeforeAnswer;

    /// <summary>Set by the page when it finds a skip answer.</summary>
    public bool havePreferNotToSay;
}

/// <summary>One question.</summary>
public sealed class InAppSurveyData
{
    public int questionId;
    public int priority;
    public string questionType = "";
    public string question = "";
    public string localizedId = "";
    public List<InAppSurveyAnswerData> answers = [];
    public bool isOneColumn;
}

/// <summary>One answer; the id 0 marks the skip answer.</summary>
public sealed class InAppSurveyAnswerData
{
    public int answerId;
    public string answerContent = "";
    public string hexColor = "";
    public string localizedId = "";
    public bool allowShuffleOrder;

    /// <summary>0 is a text button with a single choice, 1 a picture tile.</summary>
    public int styleIndex;

    /// <summary>Confirms the page at once, even one with a next button.</summary>
    public bool haveSkipFunction;

    public bool noBackground;
    public string fontStyle = "";

    /// <summary>Address of a tile's picture.</summary>
    public string extra = "";
}

/// <summary>One answered question. The answer is the chosen ids in ascending order joined by ";", or "0" for none.</summary>
public sealed record InAppSurveyAnswerResult(int groupId, int questionId, string questionType, string answer);
