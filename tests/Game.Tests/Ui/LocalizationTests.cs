using Kestrel.Tidewood.Game.Ui.Localization;
using static Kestrel.Tidewood.Game.Ui.Localization.LocalizerParams;

namespace Kestrel.Tidewood.Game.Tests.Ui;

public sealed class LocalizationTests : IDisposable
{
    readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("texts");
    readonly LocalizationService service;

    public LocalizationTests()
    {
        Write("en", """{ "hello": "Hello <b>{player}</b>!", "gift": "{0} for {1}", "new": "New" }""");
        Write("de", """{ "hello": "Hallo, <b>{player}</b>!", "gift": "Für {1}: {0}" }""");
        service = new(folder.FullName, new("de", "AT", new(1, 0, 0)));
    }

    public void Dispose() => folder.Delete(recursive: true);

    [Fact]
    public void Names_are_shown_as_they_are_written()
    {
        service.SetGlobalReplacement("player", "<i>{0}");
        var text = service.Localize(CreateText("hello"));
        Assert.Equal("Hello <i>{0}!", text.Text);
        Assert.All(text.Runs, run => Assert.False(run.Accent.Italic));
    }

    [Fact]
    public void Another_language_is_spoken_at_once_and_English_where_it_has_no_words()
    {
        var heard = new List<string>();
        var gift = CreateText("gift", CreateText("new"), CreateUnlocalizedPlainText("Bo"));
        using var watching = service.Language.Watch(_ => heard.Add(service.Localize(gift).Text));

        Assert.True(service.TrySetLanguage("de-AT"));
        Assert.False(service.TrySetLanguage("xx"));
        Assert.Equal(["New for Bo", "Für Bo: New"], heard);
    }

    void Write(string language, string texts)
    {
        Directory.CreateDirectory(Path.Combine(folder.FullName, "texts"));
        File.WriteAllText(Path.Combine(folder.FullName, "texts", $"{language}.json"), texts);
    }
}
