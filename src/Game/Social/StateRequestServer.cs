namespace Starlume;

/// <summary>How far the request for a song's worldwide list has come.</summary>
public enum StateRequestServer { WAIT_FOR_START, PROGRESS, DONE, ERROR }
