/*
 * Turns each configuration call into one assignment on the search action. The public methods pass
 * a small lambda to Set, directly or through Sort, and Set applies it at once and hands the same
 * action back for the next call. Nothing is sent until Run, which reads the fields as they then
 * stand, so the order of calls matters only where two write the same field: the last one wins.
 */
namespace Music.QVN;

/// <summary>
/// Chained configuration of a search: <c>action.Keyword("swan").Limit(20).OnSuccess(Show).Run()</c>.
/// Each call returns the action that it was given; one that is null or no <see cref="QVNSearchAction"/> is left as it is.
/// </summary>
public static class QVNSearchExtensions
{
    extension(ISearchSongAction action)
    {
        public ISearchSongAction Keyword(string keyword) => Set(action, search => search.keyword = keyword);
        public ISearchSongAction ParamKey(string paramKey) => Set(action, search => search.paramKey = paramKey);
        public ISearchSongAction ParamValue(string paramValue) => Set(action, search => search.paramValue = paramValue);
        public ISearchSongAction InPlaylist(string playlist) => Set(action, search => search.playlist = playlist);
        public ISearchSongAction Type(string type) => Set(action, search => search.type = type);
        public ISearchSongAction PageToken(string pageToken) => Set(action, search => search.pageToken = pageToken);
        // Keeps the caller's list itself, so changes made to it before Run are part of the search.
        public ISearchSongAction SongIds(List<string> songIds) => Set(action, search => search.songIds = songIds);
        public ISearchSongAction IncludeContentIds(List<string> ids) => Set(action, search => search.includeContentIds = ids);
        public ISearchSongAction ExtraFields(string extraFields) => Set(action, search => search.extraFields = extraFields);
        public ISearchSongAction OnError(Action<string>? callback) => Set(action, search => search.searchError = callback);
        // Replaces the earlier callback instead of adding to it; null removes it.
        public ISearchSongAction OnSuccess(Action<SearchSongResponse>? callback) => Set(action, search => search.searchSuccess = callback);
        public ISearchSongAction IsOnlyPlaylist(bool isOnlyPlaylist) => Set(action, search => search.isOnlyPlaylist = isOnlyPlaylist);
        // Sets the same flag as IsOnlyPlaylist. Only the overload that takes a string fills the
        // where condition.
        public ISearchSongAction Where(bool isOnlyPlaylist) => Set(action, search => search.isOnlyPlaylist = isOnlyPlaylist);
        public ISearchSongAction Where(string where) => Set(action, search => search.where = where);
        public ISearchSongAction OrderBy(string orderBy) => Set(action, search => search.orderBy = orderBy);
        public ISearchSongAction Limit(int limit) => Set(action, search => search.limit = limit);
        public ISearchSongAction SortBy(SortBy key, Sort_Type direction) => Sort(action, GetSortValue(key), direction);

        // Bypasses GetSortValue, because the sort key is built from the prefix and the name of the
        // parameter.
        public ISearchSongAction SortBy_SongParam(Sort_Type direction, string paramKey) =>
            Sort(action, QVNConstant.SONG_PARAM_PREFIX + paramKey, direction);
    }

    /// <summary>
    /// A value outside the enum gives an empty key, which is also what an action holds before any
    /// sort call.
    /// </summary>
    public static string GetSortValue(SortBy key) => key switch
    {
        QVN.SortBy.Name => QVNConstant.SortBy.NAME,
        QVN.SortBy.Duration => QVNConstant.SortBy.DURATION,
        QVN.SortBy.Speed => QVNConstant.SortBy.SPEED,
        QVN.SortBy.BitRates => QVNConstant.SortBy.BIT_RATES,
        QVN.SortBy.SongParams => QVNConstant.SortBy.SONG_PARAMS,
        _ => "",
    };

    /// <summary>
    /// Key and direction change together, so a second sort call leaves nothing of the first: Name
    /// with ASC, then Speed with DESC, sorts by speed, descending.
    /// </summary>
    private static ISearchSongAction Sort(ISearchSongAction action, string key, Sort_Type direction) => Set(action, search =>
    {
        search.sortBy = key;
        search.sortType = direction;
    });

    private static ISearchSongAction Set(ISearchSongAction action, Action<QVNSearchAction> change)
    {
        // The type test is also false for null, so a chain on a null action does nothing instead
        // of throwing.
        if (action is QVNSearchAction search) change(search);
        return action;
    }
}
