/*
 * Samples the notice of a profile that cannot be saved.
 */
namespace Starlume.Game.Tests.Home;

internal sealed class ProfileNoticeSamples : ISamples
{
    public Sample[] All => [new("Notice/not-saved", RefuseSaving)];

    private static void RefuseSaving(GameDriver game)
    {
        game.Expect("cannot be saved");
        var path = FileUtilities.GetWritablePath("ProfileService");
        File.Delete(path);
        // A directory in the file's place makes the forced save fail.
        Directory.CreateDirectory(path);
        PlayerDataService.Instance.ForceSave(true);
        game.Settle();
    }
}
