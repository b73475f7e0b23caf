using System.Text;
using Starlume.Engine;

namespace Starlume;

/// <summary>Keeps the counters of the player's purse in their file, and counts what shops, rewards and ads report.</summary>
public sealed class LogActionService : Singleton<LogActionService>
{
    private const string FileName = "ActionService";
    private const string FirstResetKey = "LOG_MODEL_RESET_FT";

    private LogActionModel? logAction;

    /// <summary>The last write to the disk.</summary>
    private Task _writing = Task.CompletedTask;

    public bool isInitialized { get; private set; }

    /// <summary>Loads the counters, and reports what earlier runs left.</summary>
    public void Init()
    {
        GetLogAction();
        isInitialized = true;
        if (Prefs.GetInt(FirstResetKey) == 0)
        {
            ResetLogModel();
            Prefs.SetInt(FirstResetKey, 1);
            Prefs.Save();
        }
        LogAllActionForZel();
    }

    public LogActionModel GetLogAction()
    {
        if (logAction is not null)
            return logAction;
        var bytes = FileUtilities.LoadFile(FileName);
        if (bytes is null || !JsonMapper.Members.TryRead(FileUtilities.DecodeData(Encoding.UTF8.GetString(bytes)), out logAction, out _))
            logAction = new() { is_need_save = true };
        Save();
        return logAction;
    }

    public bool IsCheckNeedSave() => GetLogAction().is_need_save;

    public void Save()
    {
        if (logAction is { is_need_save: true })
            ForceSave();
    }

    /// <summary>A worker thread writes, for this also happens in the middle of a song.</summary>
    public void ForceSave()
    {
        var counters = GetLogAction();
        // Older counters must not arrive after newer ones.
        FinishWriting();
        counters.is_need_save = false;
        var (text, path) = (JsonMapper.Members.Write(counters), FileUtilities.GetWritablePath(FileName));
        _writing = Background.Write(
            () => FileUtilities.SaveFile(Encoding.UTF8.GetBytes(FileUtilities.EncodeData(text)), path, isAbsolutePath: true));
    }

    /// <summary>Waits until the counters are on the disk.</summary>
    public void FinishWriting() => _writing.Wait();

    public void ResetLogModel()
    {
        GetLogAction().Reset();
        ForceSave();
    }

    /// <summary>Reports the counters and begins anew; the file too, so that a restart does not report them again.</summary>
    public void LogAllActionForZel()
    {
        if (!isInitialized)
            return;
        GetLogAction().LogDataForZelAnalytic();
        Save();
    }

    public void logRubyReceive(int rubyAdd, RubyReceiveType type)
    {
        if (isInitialized)
            GetLogAction().LogReceiveRuby(rubyAdd, type);
    }

    public void logRubySpent(int rubySub, RubySpendType type)
    {
        if (isInitialized)
            GetLogAction().LogSpentRuby(rubySub, type);
    }

    public void LogVideoReward() => GetLogAction().LogVideoReward();

    public void LogUserClickAdsInstead() => GetLogAction().LogUserClickAdsInstead();

    public void LogUserShowFullScreenAds() => GetLogAction().LogUserShowFullScreenAds();

    public void LogUserAddPremiumSong(string songName) => GetLogAction().AddPremiumSongPurchased(songName);

    public void LogUserIapSpend(string iap_name) => GetLogAction().AddIapSpend(iap_name);
}
