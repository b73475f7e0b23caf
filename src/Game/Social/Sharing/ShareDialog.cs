using System.Globalization;
using Starlume.Engine;

namespace Starlume;

/// <summary>A desktop has no share sheet: the picture is saved as a file, and its path is copied for pasting into any program.</summary>
public static class ShareDialog
{
    public static string Folder => Path.Combine(Files.DataFolder, "Pictures");

    public static void Open(IResultShareRequest request, Action<ShareOutcome> onAnswer)
    {
        if (!request.texture.Alive())
        {
            onAnswer(new(Error: "There is no picture."));
            return;
        }

        // The preview releases its texture while the dialog is open.
        var png = request.texture.EncodePng();
        var outcome = new ShareOutcome(Cancelled: true);
        SceneManager.Instance.OpenPopup(Scenes.MessagePopup, new MessagePopupData
        {
            title = Localization.Get("ui.share"),
            content = Localization.Get("share.save", Folder),
            OnYes = () => outcome = Save(png),
            OnHideComplete = () => onAnswer(outcome),
        });
    }

    private static ShareOutcome Save(byte[] png)
    {
        var name = "Starlume " + Clock.Now.ToString("yyyy-MM-dd HH.mm.ss", CultureInfo.InvariantCulture);
        var path = Path.Combine(Folder, name + ".png");
        for (var copy = 2; File.Exists(path); copy++) path = Path.Combine(Folder, $"{name} ({copy}).png");
        try
        {
            Files.Write(path, png);
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            return new(Error: failure.Message);
        }

        Clipboard.Text = path;
        return new(PostId: Path.GetFileName(path));
    }
}
