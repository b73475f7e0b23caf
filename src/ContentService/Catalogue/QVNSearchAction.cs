namespace Music.QVN;

/// <summary>A song search that is configured through <see cref="QVNSearchExtensions"/> and then run.</summary>
public interface ISearchSongAction
{
    void Run();
}

/// <summary>One configured song search. Each <see cref="Run"/> sends a request of its own.</summary>
public sealed class QVNSearchAction : ISearchSongAction
{
    public string keyword = "";
    public string? paramKey;
    public string? paramValue;
    public string playlist = "";
    public string type = "";
    public string pageToken = "";
    public List<string> songIds = [];
    public List<string> includeContentIds = [];
    public string sortBy = "";
    public Sort_Type sortType;
    public bool isOnlyPlaylist;
    public string where = "";
    public string orderBy = "";
    public int limit = QVNConstant.SONG_PER_PAGE;
    public string extraFields = "";
    public Action<string>? searchError;
    public Action<SearchSongResponse>? searchSuccess;

    private readonly GameService _gameService;
    private readonly string _code = $"[{Utils.RandomCode(1)}] ";
    private bool _executed;

    public QVNSearchAction(GameService gameService)
    {
        _gameService = gameService;
        QVNDebug.Log(_code + "SearchAction is created");
    }

    ~QVNSearchAction() => QVNDebug.ErrorIf(!_executed, _code + "SearchAction is NOT executed. Please invoke method Run to execute it");

    public void Run()
    {
        _executed = true;
        _gameService.GetSearchSong(
            keyword, playlist, type, paramKey, paramValue, songIds, includeContentIds, pageToken, OnResponse,
            sortBy, sortType, isOnlyPlaylist, limit, where, orderBy, extraFields);
        QVNDebug.Log(_code + "SearchAction is executed");
    }

    // Not guarded on purpose: when the success callback throws, the search answers again with 2001 and the caller gets an error.
    private void OnResponse(SdkResponse<ISearchSongResponse> response)
    {
        if (response.IsSuccess) searchSuccess?.Invoke((SearchSongResponse)response.Data!);
        else searchError?.Invoke(response.ErrorMessage ?? "");
        QVNSDK.Instance.OnResponse_SearchSong.Raise(response);
    }
}
