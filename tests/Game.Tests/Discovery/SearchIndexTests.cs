/*
 * Checks SearchIndex over five names; each expected string joins the indices of the hits in the
 * order returned, so "13" means items 1 and 3.
 */
namespace Starlume.Game.Tests.Discovery;

public sealed class SearchIndexTests
{
    private static readonly string[] Names = ["Beethoven Für Elise", "Grieg Solveig's  Song", "Ada Can't Stop", "Imagine a song", "さくら"];

    /// <summary>
    /// In "can t" the first word begins "Can't" and "t" occurs in it, while "ethoven" begins no
    /// word.
    /// </summary>
    [Theory]
    [InlineData("BEE", "0")]
    [InlineData("ethoven", "")]
    [InlineData("bee lise", "0")]
    [InlineData("fur_elise", "0")]
    [InlineData("für", "0")]
    [InlineData("song", "13")]
    [InlineData("song grieg", "1")]
    [InlineData("solveigs", "1")]
    [InlineData("can t", "2")]
    [InlineData("im", "3")]
    [InlineData("さく", "4")]
    [InlineData(" _ ", "")]
    public void The_first_word_begins_a_word_and_the_others_occur_in_one(string text, string expected) =>
        Assert.Equal(expected, string.Concat(new SearchIndex<int>(Enumerable.Range(0, Names.Length), i => Names[i]).Search(text)));
}
