/*
 * Sets up the world that each toolkit test runs in, takes it down through Dispose, and offers
 * shortcuts to build, find and check things in it.
 */
using Starlume.Engine;

namespace Starlume.ViewToolkit.Tests;

/// <summary>A fresh world with the routine host and a canvas.</summary>
public abstract class ToolkitTest : IDisposable
{
    protected ToolkitTest()
    {
        REradiv.OnBeforeSceneLoad();
        Canvas = UiCanvas.Create("Canvas", depth: 0).Node;
    }

    /// <summary>
    /// Property initializers run before the constructor's body, so the headless world exists when
    /// the routine host and canvas are made.
    /// </summary>
    protected Headless Host { get; } = new();
    protected Node Canvas { get; }

    public void Dispose() => Host.Dispose();

    /// <summary>
    /// Searches depth first, beginning with the root itself, and throws if no node has the id.
    /// </summary>
    protected static Node Named(Node root, string id) => All(root).First(node => node.TemplateId == id);

    protected Node Build(string xml) => Template.Parse("Test", xml).Build(Canvas);

    protected void AssertLogged(string words) => Assert.Contains(Host.Log, line => line.Contains(words));

    private static IEnumerable<Node> All(Node node) => node.Children.SelectMany(All).Prepend(node);
}
