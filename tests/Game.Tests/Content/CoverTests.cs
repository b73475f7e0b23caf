/*
 * Checks that each shipped song file has a cover named after the part behind its first underscore:
 * 12_a_b.mid needs a_b.jpg.
 */
namespace Starlume.Game.Tests.Content;

public class CoverTests
{
    [Fact]
    public void Every_shipped_song_has_a_cover()
    {
        var resources = TextTableTests.Resources;
        var songs =
            Directory.GetFiles(Path.Combine(resources, "local_song"), "*.mid").Select(
                file => Path.GetFileNameWithoutExtension(file).Split('_', 2)[1]).ToList();
        // Assert.All passes on an empty list, so a wrong folder would go unnoticed without this.
        Assert.NotEmpty(songs);
        Assert.All(songs, song => Assert.True(File.Exists(Path.Combine(resources, "covers", song + ".jpg")), $"no cover for {song}"));
    }
}
