/*
 * Gives testers rows that reset the stored tutorial step or start one of the tutorial's two
 * pointing steps on demand, each as a routine on the tutorial overlay.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>The playlists' rows of the testers' panel.</summary>
internal sealed class PlaylistGMRows : IGMRows
{
    public IEnumerable<GMRow> Rows =>
    [
        new GMCall(GMGroup.Player, "Reset the playlist tutorial", () => PlaylistTutorial.Instance.ResetUserStep()),
        new GMCall(GMGroup.Screens, "Playlist tutorial: discovery tab", () =>
            Point(SceneTree.Find<MergeSceneUI_3>()?.btnDiscovery, PlaylistTutorial.Instance.C_Step0)),
        new GMCall(GMGroup.Screens, "Playlist tutorial: playlist row",
            () => Point(SceneTree.FindNode("PLAYLIST"), PlaylistTutorial.Instance.C_Step1)),
    ];

    private static void Point(Node? target, Func<Node, System.Collections.IEnumerator> step)
    {
        // A missing or destroyed target makes the row do nothing.
        if (target.Alive()) PlaylistTutorial.Instance.StartRoutine(step(target));
    }
}
