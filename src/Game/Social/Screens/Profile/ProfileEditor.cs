using Starlume.Engine;

namespace Starlume;

/// <summary>A popup that changes the player's public name or picture. The profile changes only after the service has accepted it.</summary>
public abstract class ProfileEditor : StateView
{
    public UiText message = null!;

    private bool _isSaving;

    protected static PlayerDataModel Profile => PlayerDataService.Instance.GetPlayerData();

    public override void OnDisable()
    {
        if (World.IsRunning) EndSaving();
    }

    /// <summary>Shows a text, translated if it is a key; nothing for an empty one.</summary>
    protected void Say(string text, bool isError = true)
    {
        if (Localization.Has(text)) message.Key = text;
        else message.Text = text;
        message.Color = isError ? Look.Red : Look.Green;
        message.Node.Active = text.Length > 0;
    }

    /// <param name="accept">Changes the profile.</param>
    protected void Save(string? username, string? avatarId, Action accept, MessageBusType announcement)
    {
        if (_isSaving) return;
        _isSaving = true;
        Say("");
        SceneManager.Instance.SetLoadingVisible();
        var request = UserProfileServices.Instance.UpdateUser(username, avatarId, error =>
        {
            EndSaving();
            if (error != null)
            {
                LogV2.Log("Error: " + error);
                Say(error.Contains("duplicate key") ? "Username already exists" : error == LeaderboardServices.NoData ? "312" : error);
                return;
            }

            accept();
            PlayerDataService.Instance.ForceSave(true);
            // The boards of accounts take their pictures from the profile's backup.
            GlobalService.Instance.SyncLocalData();
            MessageBus.Annouce(new Message(announcement));
            Close();
        });
        StartRoutine(request);
    }

    private void EndSaving()
    {
        if (_isSaving) SceneManager.Instance.SetLoadingVisible(false);
        _isSaving = false;
    }
}
