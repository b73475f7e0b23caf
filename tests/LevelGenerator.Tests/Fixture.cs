/*
 * Opens test input as a StagemillGenerator, whether it comes as bytes, text, an analysis object or
 * bare plaintext. The overloads end in the one for bytes, which sets the key before it constructs
 * the generator. Analyses and plaintexts are encrypted with that same Key, so they can be read
 * back.
 */
using System.Text;
using StagemillSchema;

namespace Stagemill.Tests;

internal static class Fixture
{
    public const string Key = "4OHi4-Tl5ufo6err7O3u7_Dx8vP09fb3-Pn6-_z9_v8=";

    /// <summary>
    /// Made by other implementations: flatc's own encoder, Python's gzip, and Fernet of its "cryptography" package, dated 1985.
    /// </summary>
    public const string Token =
        "gAAAAAAdwJ6wrcgzabw4G79rRfY0yHBrAVAlVsGFkVSUnPkzDZCKRPwE5V4ulECGmWObWsc_W5IQb45NKhnIgzNa6ubOhm-AkpVaK3Om0yKHvgofTiigCf1S"
        + "5vhMBHjizgfixPIW41RR_etBldHOWfGpgcnvgw5kneSvuwaIibLvXkqkayP8lSLWbHhNOqmxrX_-7UAirBt99xm2YrkhUr_Ob-RW1OI5dBhuSvE9_adk316j"
        + "M1Trnqom--_YtPHHWLk03Zg42wpyy1DSGIuDdtdOY0RoLmIomqqaJPv0bxEClyhPSBBl3fVAb8CVVfSXOVopJxLG_mo9NxF215iGJ0Z-lm3vob81WQ==";

    public static StagemillGenerator Open(byte[] file, bool isContainer = true)
    {
        StagemillGenerator.TOKEN = Key;
        return new StagemillGenerator(file, isContainer);
    }

    public static StagemillGenerator Open(string file, bool isContainer = true) => Open(Encoding.ASCII.GetBytes(file), isContainer);

    public static StagemillGenerator Open(GeneralT analysis) => Open(StagemillWriter.Write(analysis, Key));

    /// <summary>
    /// Encrypt makes only the encrypted text without the container around it, so the generator must
    /// be told not to look for one.
    /// </summary>
    public static StagemillGenerator OpenPlaintext(byte[] plaintext) => Open(StagemillWriter.Encrypt(plaintext, Key), isContainer: false);
}
