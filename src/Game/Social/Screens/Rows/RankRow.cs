using System.Collections;
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// What all rows of ranked lists share: the rank on its medal, the picture with its flag, the name and the highlight of the
/// player's own row. A kind of row extends the template "Ranking/Row" and replaces this component with its own.
/// </summary>
public class RankRow : Component
{
    public const int Medals = 3;

    public UiText lbIndex = null!;
    public UiImage iconTop = null!;

    /// <summary>The medal's colours for the ranks 1 to 3, then for all others.</summary>
    public Color[] imgBGIndex = [];
    public UiImage avatar = null!;
    public Sprite defaultAvatar = null!;
    public UiText? lblUserName;
    public Node? vipUser;
    public Node? flagParent;
    public UiImage? flagIcon;

    /// <summary>State 1 is the player's own row.</summary>
    public UiStates vsMe = null!;

    /// <summary>Seconds before a picture is requested, so that rows that only scroll past request none.</summary>
    public float avatarDelay;

    private Routine? _download;

    /// <summary>The social id of the player shown.</summary>
    public string currentID { get; private set; } = "";

    /// <summary>The social id whose picture has not been requested yet.</summary>
    public string cachePLayerId { get; private set; } = "";

    /// <summary>The picture is requested when the row is next shown.</summary>
    public bool loadAvatar => cachePLayerId.Length > 0;

    protected static string OwnId => PlayerDataService.Instance.GetPlayerData().facebook_id;

    /// <summary>Empty in the test that hides levels.</summary>
    public static string LevelText(int level) =>
        ConfigManager.Instance.SongSuggestionOption.isRemoveLevel ? "" : Localization.Get("ui.level_short", level);

    public override void OnEnable()
    {
        if (loadAvatar) StartDownload();
    }

    /// <param name="text">Replaces the number.</param>
    public void ShowRank(int rank, string? text = null)
    {
        var hasMedal = rank is >= 1 and <= Medals;
        iconTop.Color = imgBGIndex[hasMedal ? rank - 1 : ^1];
        lbIndex.Color = hasMedal ? Look.Umber : Look.Soft;
        lbIndex.Wraps = text != null;
        lbIndex.Text = text ?? $"{rank}";
    }

    /// <summary>A country without a flag shows none.</summary>
    public void AddFlag(string? country) => ShowFlag(ResourcesManager.Find(ResourcesManager.FLAG, country?.ToLowerInvariant()));

    /// <summary>Shows a player of the social network: the default picture at once, the player's own when it has come.</summary>
    public void ShowPlayer(string? id, string name, int isVip)
    {
        currentID = id ?? "";
        cachePLayerId = currentID;
        lblUserName.IfAlive()?.Text = name;
        vipUser.IfAlive()?.Active = isVip > 0;
        avatar.Sprite = defaultAvatar;
        if (currentID.Length > 0 && currentID == OwnId)
        {
            // A downloaded picture would outlive a change of avatar.
            avatar.Sprite = PlayerDataService.Instance.CurrentAvatarSprite;
            cachePLayerId = "";
        }

        vsMe.Set(currentID.Length == 0 || currentID == OwnId ? 1 : 0, animated: false);
        if (loadAvatar && IsWorking) StartDownload();
    }

    public IEnumerator DownloadFacebookAvatar(string id)
    {
        if (avatarDelay > 0) yield return Wait.RealSeconds(avatarDelay);
        if (currentID != id) yield break;
        cachePLayerId = "";
        ResourceLoaderManager.Instance.DownloadSprite(SocialSdk.PictureUrl(id), picture =>
        {
            if (currentID == id && avatar.Alive() && picture.Alive()) avatar.Sprite = picture;
        });
    }

    protected void ShowFlag(Sprite? flag)
    {
        flagParent.IfAlive()?.Active = flag.Alive();
        flagIcon.IfAlive()?.Sprite = flag;
    }

    private void StartDownload()
    {
        StopRoutine(_download);
        _download = StartRoutine(DownloadFacebookAvatar(cachePLayerId));
    }
}
