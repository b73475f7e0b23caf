/*
 * Loads a scene in steps as a routine: the root is built asleep, held until activation is allowed,
 * then put into the tree.
 */
using System.Collections;

namespace Starlume.Engine;

/// <summary>A scene being loaded. Its progress stops at 0.9 until its activation is allowed.</summary>
public sealed class SceneLoad(string name, bool additive) : IWait
{
    public string Name => name;
    public float Progress { get; private set; }
    public bool AllowActivation { get; set; }
    /// <summary>
    /// Failure also ends the wait, so check Error before using Scene.
    /// </summary>
    public bool IsDone => Scene != null || Error != null;
    public Scene? Scene { get; private set; }
    public Exception? Error { get; private set; }

    internal IEnumerator Run()
    {
        // The routine's first step runs inside LoadAsync, so this puts off building until after
        // the caller has its handle.
        yield return null;
        Node root;
        try
        {
            root = SceneTree.Build(name);
        }
        catch (Exception exception)
        {
            Error = exception;
            EngineLog.Exception(exception);
            yield break;
        }

        Progress = 0.9f;
        while (!AllowActivation) yield return null;
        // Set only once Activate returns: during wake callbacks and SceneLoaded, IsDone is still
        // false.
        Scene = SceneTree.Activate(name, root, additive);
        Progress = 1;
    }
}
