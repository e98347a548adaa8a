using System.Text;
using Kestrel.Tidewood.Engine.Core;

namespace Kestrel.Tidewood.Game.Ui.Localization.Library;

/// <summary>
/// Reads the compact form of a text table: culture code, version and deploy time, then id and text in turns until the
/// data end. Each is UTF-8 behind its length in groups of 7 bits.
/// </summary>
public static class BinarySerializer
{
    /// <summary>Damaged data give an empty table, never a part of one. Ids ignore letter case.</summary>
    public static (string CultureCode, LanguageVersion Version, Dictionary<string, string> Texts) Deserialize(
        byte[] data)
    {
        try
        {
            using var reader = new BinaryReader(new MemoryStream(data), Encoding.UTF8);
            var cultureCode = reader.ReadString();
            var version = new LanguageVersion(reader.ReadString(), reader.ReadString());
            var texts = new Dictionary<string, string>(StringComparer.OrdinalIgnoreCase);
            while (reader.BaseStream.Position < data.Length) texts.Add(reader.ReadString(), reader.ReadString());
            return (cultureCode, version, texts);
        }
        catch (Exception failure) when (failure is IOException or FormatException or ArgumentException)
        {
            Log.Error<Localize>($"Localize Initialization failed!\n{failure}");
            return ("en-US", LanguageVersion.Invalid, []);
        }
    }
}
