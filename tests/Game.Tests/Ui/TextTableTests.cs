/*
 * Tests the readers of text tables, one for binary data and one for an XML export, and the guard
 * on file names when saving. Binary builds its input as a run of strings: culture, version,
 * seconds since the Unix epoch, then pairs of id and text.
 */
using System.Xml;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Game.Ui.Localization.Library;

namespace Kestrel.Tidewood.Game.Tests.Ui;

public sealed class TextTableTests
{
    [Fact]
    public void A_binary_table_is_read_and_ignores_letter_case()
    {
        // 200 times ö takes 400 bytes in UTF-8, so the length that BinaryWriter puts in front
        // needs two bytes instead of one.
        var text = new string('ö', 200);
        var (culture, version, texts) = BinarySerializer.Deserialize(Binary("de-DE", "7", "-1", "Hello", text));
        Assert.Equal(("de-DE", new LanguageVersion("7", DateTime.UnixEpoch.AddSeconds(-1))), (culture, version));
        Assert.Equal(text, texts["HELLO"]);
    }

    /// <summary>
    /// The first case ends with an id that has no text, the second repeats an id in another letter
    /// case. Both give the fallback values and no entries, not a partial table.
    /// </summary>
    [Theory]
    [InlineData("a", "one", "b")]
    [InlineData("a", "one", "A", "two")]
    public void A_damaged_binary_table_is_empty(params string[] entries)
    {
        using var log = Log.To(_ => { });
        var (culture, version, texts) = BinarySerializer.Deserialize(Binary(["de-DE", "7", "0", .. entries]));
        Assert.Equal(("en-US", "INVALID", 0), (culture, version.Version, texts.Count));
    }

    [Fact]
    public void An_export_keeps_the_first_of_equal_ids_and_has_no_DTD()
    {
        const string Export = """
            <Isle versionNo="3" deployTime="60"><keys><text id="a" name="one"/><text id="A" name="two"/></keys></Isle>
            """;
        var (version, texts) = LocaXmlSerializer.Deserialize(Export, "Isle");
        Assert.Equal(new LanguageVersion("3", DateTime.UnixEpoch.AddMinutes(1)), version);
        Assert.Equal(new() { ["a"] = "one" }, texts);
        // A root element of another name gives an empty table, while a DTD throws.
        Assert.Empty(LocaXmlSerializer.Deserialize(Export, "Other").Texts);
        Assert.Throws<XmlException>(() => LocaXmlSerializer.Deserialize("<!DOCTYPE Isle []>" + Export, "Isle"));
    }

    [Fact]
    public void A_file_name_cannot_leave_its_folder() =>
        Assert.Throws<ArgumentException>(() => FileHelper.SaveFile(Path.GetTempPath(), "../table.bin", [1]));

    static byte[] Binary(params string[] strings)
    {
        using var bytes = new MemoryStream();
        using var writer = new BinaryWriter(bytes);
        foreach (var text in strings) writer.Write(text);
        return bytes.ToArray();
    }
}
