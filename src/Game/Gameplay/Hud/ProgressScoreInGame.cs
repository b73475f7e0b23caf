using Starlume.Engine;

namespace Starlume;

/// <summary>The banner beside the score that names the next best score to beat.</summary>
public sealed class ProgressScoreInGame : Component
{
    public UiImage avatar = null!;
    public UiText lbName = null!;
    public UiText lbScore = null!;

    /// <summary>The social id of the friend shown.</summary>
    public string currId { get; private set; } = "";

    public void Init(string id, string name, int score)
    {
        if (IsDestroyed) return;
        currId = id;
        Node.Active = true;
        lbName.Text = id.Length == 0 || id == PlayerDataService.Instance.GetPlayerData().facebook_id ? Localization.Get("569") : name;
        lbScore.Text = $"{score:N0}";
    }

    public void AddAvatar(Sprite? sprite)
    {
        if (sprite.Alive() && avatar.Alive()) avatar.Sprite = sprite;
    }
}
