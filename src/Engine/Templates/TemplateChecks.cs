using System.Xml.Linq;

namespace Starlume.Engine;

/// <summary>
/// Finds the mistakes in a template that building it would not: names of texts, icons, clips and members, which are looked up
/// only when they are first needed. The builder reports every value that it sets, so each mistake has its file and line.
/// </summary>
internal sealed class TemplateChecks
{
    private readonly List<(object Owner, string Member, string File, XObject Where)> _written = [];

    /// <summary>Replaces an earlier report of the same member, as a template replaces the value of the one it extends.</summary>
    public void Add(object owner, string member, string file, XObject where)
    {
        _written.RemoveAll(known => known.Owner == owner && known.Member == member);
        _written.Add((owner, member, file, where));
    }

    public void Run()
    {
        foreach (var (owner, member, file, where) in _written)
        {
            try
            {
                Check(owner, member);
            }
            catch (Exception exception) when (exception is not TemplateException)
            {
                throw new TemplateException(file, where, exception.Message, exception);
            }
        }
    }

    private static void Check(object owner, string member)
    {
        switch (owner, member)
        {
            case (UiText text, nameof(UiText.Key)):
                CheckName(member, text.Key);
                break;
            case (UiImage image, nameof(UiImage.Icon)):
                CheckName(member, image.Icon);
                break;
            case (UiStateValue value, nameof(UiStateValue.Member)):
                var target = new NodeMember(value.Of, value.Member);
                if (value.To != null) CheckName(value.Member[(value.Member.IndexOf('.') + 1)..], target.Read(value.To) as string);
                break;
            case (ClipTrack track, nameof(ClipTrack.Member)):
                ClipPlayer.Check(track);
                break;
            case (ClipPlayer player, nameof(ClipPlayer.First)) when player.First.Length > 0:
                if (!player.Clips.Exists(clip => clip.Name == player.First))
                    throw new FormatException($"There is no clip '{player.First}'.");
                break;
            case (UiStates states, nameof(UiStates.First)):
                if (states.First < 0 || states.First >= states.States.Count)
                    throw new FormatException($"There is no state {states.First}.");
                break;
        }
    }

    private static void CheckName(string member, string? name)
    {
        if (string.IsNullOrEmpty(name)) return;
        if (member == nameof(UiText.Key) && !Localization.Has(name)) throw new FormatException($"There is no text '{name}'.");
        if (member == nameof(UiImage.Icon) && !Icons.Has(name)) throw new FormatException($"There is no icon '{name}'.");
    }
}
