namespace Starlume;

/// <summary>Where a load stands.</summary>
public enum LoadingState { Idle, Loading, Loaded, Error }
