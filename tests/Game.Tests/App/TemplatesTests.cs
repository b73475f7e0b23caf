/*
 * Looks up each built-in .xml file as a template, by its path without the four characters of the
 * extension, and checks it while a GameDriver exists. Exception messages are collected, so one run
 * names all failing templates, without repeats.
 */
using Starlume.Engine;

namespace Starlume.Game.Tests;

public sealed class TemplatesTests
{
    [Fact]
    public void Every_template_can_be_built()
    {
        using var game = new GameDriver();
        var mistakes = new List<string>();
        foreach (var path in BuiltIn.PathsBelow("").Where(path => path.EndsWith(".xml", StringComparison.Ordinal)).Select(
            path => path[..^4]))
        {
            try
            {
                Template.Find(path).Check();
            }
            catch (Exception exception)
            {
                mistakes.Add(exception.Message);
            }
        }

        Assert.True(mistakes.Count == 0, string.Join(Environment.NewLine, mistakes.Distinct()));
    }
}
