using Starlume.Engine;

namespace Starlume;

/// <summary>A player's picture from the social network. The shape of its image is the mask; a failed download changes nothing.</summary>
public sealed class ShaderAvatar : Component
{
    public UiImage image = null!;
    public Sprite? defaultAvatar;

    private int _latestRequest;

    public void SetDefaultAvatar()
    {
        _latestRequest++;
        image.Sprite = defaultAvatar;
    }

    public void DownloadFacebookAvatar(string link, Action? callback)
    {
        LogV2.Log("DownloadFacebookAvatar start");
        var request = ++_latestRequest;
        ResourceLoaderManager.Instance.DownLoadTexture(link, texture =>
        {
            if (!this.Alive() || !texture.Alive() || request != _latestRequest) return;
            image.Sprite = new Sprite(texture);
            callback?.Invoke();
        });
    }
}
