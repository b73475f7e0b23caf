using Starlume.Engine;

namespace Starlume;

/// <summary>Makes the notes of a song from its audio. Until that is built it answers the error.</summary>
public class AudioNoteGenerator : MonoSingleton<AudioNoteGenerator>
{
    public void GetNoteData(string url, Action<AudioClip?, List<NoteData>, int> onComplete, Action<string> onError) =>
        onError("Notes cannot be made from audio yet.");
}
