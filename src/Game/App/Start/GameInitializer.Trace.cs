/*
 * Builds a tree of spans: StartTraceLoading opens the root, each phase hangs below it, and
 * TraceStep adds entries below the current phase. The root has to come first, because a phase
 * takes it as its parent on creation. AccessGame finishes it on success, EndTraceWithError with
 * the error.
 */
using Music.QVN;

namespace Starlume;

// The span that times the start for the content service's telemetry. Without telemetry there is none, and these do nothing.
public sealed partial class GameInitializer
{
    private Activity? _loadingActivity;
    private Activity? _currentChild;

    private static string TracePrefix => GlobalService.Instance.IsNewUser ? "fn_" : "";

    public void StartTraceLoading() => _loadingActivity = QVNHelper.Instance.CreateActivity(TracePrefix + "loading_screen");

    public Activity? CreatLoadingChild(string name) => QVNHelper.Instance.CreateChildActivity(TracePrefix + name, _loadingActivity);

    public void StartNewTraceChildLoading(string name)
    {
        _currentChild?.FinishSpan();
        _currentChild = CreatLoadingChild(name);
    }

    public void TraceStep(string name) => QVNHelper.Instance.CreateChildActivity(name, _currentChild);

    public void EndTraceLoadingWithUrl(string url, string error)
    {
        // A local path is cut to its file name, and other addresses lose their query, before they
        // enter the trace.
        var isFile = Uri.TryCreate(url, UriKind.Absolute, out var uri) && uri.IsFile;
        EndTraceWithError($"{error} -> {(isFile ? Path.GetFileName(uri!.LocalPath) : FileUtilities.WithoutQuery(url))}");
    }

    public void EndTraceWithError(string error) => _loadingActivity?.FinishSpan(error);
}
