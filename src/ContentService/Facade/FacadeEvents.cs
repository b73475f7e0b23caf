using Starlume.Engine;

namespace Music.QVN;

/// <summary>The answer to the last sign-in attempt; null when no request was sent.</summary>
public sealed class InitializeEvent : Signal<SdkResponse<InitResponse>?>;

public sealed class InitializationSuccessEvent : Signal;

/// <summary>The reason of the last failed attempt.</summary>
public sealed class InitializationFailureEvent : Signal<string>;

public sealed class SwitchEndpointEvent : Signal<(bool Success, string Error)>;

public sealed class GetSongEvent : Signal<SdkResponse<SingleSongResponse>>;

public sealed class DownloadContentEvent : Signal<SdkResponse<DownloadInfo>>;

public sealed class SearchSongEvent : Signal<SdkResponse<ISearchSongResponse>>;

public sealed class SearchArtistEvent : Signal<SdkResponse<ArtistResponse>>;

public sealed class LicenseCheckEvent : Signal<SdkResponse<ILicenseCheckResponse>>;
