using Starlume.Engine;

namespace Starlume;

/// <summary>Tells the player that the disk is full. That shows itself first by exceptions from everywhere.</summary>
internal sealed class FullDisk
{
    private const int Megabyte = 1024 * 1024;

    private bool _isChecked;

    public static void Show() => SceneManager.Instance.OpenPopup(Scenes.OverloadHardDisk);

    /// <summary>Whether a download still fits; if not, the player is told.</summary>
    public static bool HasRoomFor(byte[] bytes)
    {
        if (!ConfigManager.Instance.configs.IS_CHECK_HARDDISK || bytes.Length / Megabyte < Device.FreeMegabytes()) return true;
        Show();
        return false;
    }

    /// <summary>Looks at the disk when the first exception is logged while the owner is enabled.</summary>
    public void Watch(Component owner)
    {
        EngineLog.Written += OnLogged;
        owner.UntilDisabled(() => EngineLog.Written -= OnLogged);
    }

    private void OnLogged(LogKind kind, string text, Exception? exception)
    {
        if (kind != LogKind.Exception || _isChecked) return;
        _isChecked = true;
        MainQueue.Post(static () =>
        {
            if (Device.FreeMegabytes() < 1) Show();
        });
    }
}
