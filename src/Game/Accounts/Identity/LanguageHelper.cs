using Starlume.Engine;

namespace Zelltone.ZelPassport;

/// <summary>The codes by which the identity service knows languages. Some are not those of ISO 639.</summary>
public static class LanguageHelper
{
    private const string Codes = """
        Afrikaans:AF Arabic:AR Basque:EU Belarusian:BY Bulgarian:BG Catalan:CA Chinese:ZH Czech:CS Danish:DA Dutch:NL English:EN
        Estonian:ET Faroese:FO Finnish:FI French:FR German:DE Greek:EL Hebrew:IW Hungarian:HU Icelandic:IS Indonesian:IN Italian:IT
        Japanese:JA Korean:KO Latvian:LV Lithuanian:LT Norwegian:NO Polish:PL Portuguese:PT Romanian:RO Russian:RU Serbo-Croatian:SH
        Slovak:SK Slovenian:SL Spanish:ES Swedish:SV Thai:TH Turkish:TR Ukrainian:UK Vietnamese:VI
        """;

    /// <summary>"EN" for a language that is not listed, which includes the two written forms of Chinese.</summary>
    public static string Get2LetterISOCodeFromSystemLanguage() =>
        Codes.Split().FirstOrDefault(static entry => entry.StartsWith(Device.Language + ":", StringComparison.Ordinal))?[^2..] ?? "EN";
}
