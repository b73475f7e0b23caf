using Starlume.Engine;

namespace Starlume.Game.Tests;

/// <summary>Signs a game of <see cref="LocalServices.StartGame"/> in, through the real dialog.</summary>
public static class TestAccounts
{
    public const string Passphrase = "four lanes of light";

    /// <summary>All tests share one server, on which a name is taken once. Letters could form a word that is refused.</summary>
    public static string NewName() => $"P{Random.Shared.NextInt64(1_000_000_000_000_000)}";

    /// <summary>Creates an account and returns its id once the cloud login is done.</summary>
    public static string SignIn(GameDriver game, string? name = null)
    {
        Submit(game, name ?? NewName(), isNew: true);
        game.Until(() => GlobalService.Instance.isReadySync, what: "The cloud login");
        game.Settle();
        return PlayerDataService.Instance.GetPlayerData().facebook_id;
    }

    /// <summary>Opens the dialog unless it is open, fills it in and presses its button.</summary>
    public static void Submit(GameDriver game, string name, bool isNew, string passphrase = Passphrase)
    {
        // On a loaded machine the configuration comes late, and would bring back the time limits.
        game.Until(() => FireBaseConfigManager.Instance.fetchCompleteOK, what: "The configuration");
        BePatient();
        GlobalService.Instance.LoginFacebook();
        game.Settle();
        var dialog = GameDriver.Find<SignInDialog>();
        dialog.tabs.Index = isNew ? 1 : 0;
        dialog.playerName.Text = name;
        dialog.passphrase.Text = passphrase;
        dialog.repeated.Text = passphrase;
        dialog.OnSubmit();
    }

    /// <summary>Simulated time runs ahead of a loaded machine, so no time limit may end a request.</summary>
    public static void BePatient()
    {
        var config = ConfigManager.Instance.configsFrb!;
        config.serverParseConfig.timeout = 10_000;
        config.globalConfig.timeoutLogin = 10_000;
    }

    /// <summary>The server's copy of a profile.</summary>
    public static PlayerDataModel Stored(string id) => JsonMapper.General.Read<PlayerDataModel>(
        LocalServices.Server.Store.Query($"SELECT profile FROM profiles WHERE id = {id}", row => row.GetString(0))[0]);
}
