namespace Stagemill;

/// <summary>The header line or the size of a file is wrong.</summary>
public sealed class MetaFormatException(string message) : Exception(message);

/// <summary>The token is damaged, or was made with another key.</summary>
public sealed class NoteDecryptionException(string message) : Exception(message);

/// <summary>The token opened, but holds no compressed analysis.</summary>
public sealed class NoteGeneratorException(string message) : Exception(message);

/// <summary>The analysis has no beats.</summary>
public sealed class NoteTPMControlDownbeatException(string message) : Exception(message);
