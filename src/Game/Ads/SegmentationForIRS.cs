namespace Starlume;

/// <summary>Stub of the player's segment for the ad networks.</summary>
public static class SegmentationForIRS
{
    public static void SetUserCreationDate() { }
    public static void SetDemographicInfo(int questionId, string answerIds) { }
}
