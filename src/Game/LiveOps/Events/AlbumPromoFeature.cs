namespace Starlume;

/// <summary>The album that a live event promotes in the song list.</summary>
public sealed class AlbumPromoFeature
{
    public const string DefaultLayout = "crosspromo/middleright";

    public static AlbumPromoFeature? Current { get; set; }

    /// <summary>The template of the card, shipped or in a loaded bundle.</summary>
    public string layoutType = DefaultLayout;

    public string PartyId = "";
    public string logoUrl = "";
    public string buttonImgUrl = "";
    public string currentBgUrl = "";

    /// <summary>Optional backgrounds that take turns, one for each day of the event.</summary>
    public List<string> dailyBgUrls = [];

    public string descriptionColor = "";
    public string textButtonColor = "";

    /// <summary>Keys of texts.</summary>
    public string featureName = "";
    public string description = "";
    public string buttonContent = "";

    /// <summary>An action, as JSON.</summary>
    public string buttonAction = "";

    public event Action<string>? OnBgChanged;

    /// <summary>Takes the background of a day of the event, counted from 0.</summary>
    public void ShowDay(int day)
    {
        if (dailyBgUrls.Count > 0) SetBackground(dailyBgUrls[Math.Max(0, day) % dailyBgUrls.Count]);
    }

    public void SetBackground(string url)
    {
        if (url == currentBgUrl) return;
        currentBgUrl = url;
        OnBgChanged?.Invoke(url);
    }
}
