/*
 * Checks how texts are looked up, filled in and switched between languages, using small files that
 * the constructor writes to a temporary folder. Start builds a service on that folder, with a
 * stored language and a device language, and has it choose its first language before a test goes
 * on. The German and French files lack most ids on purpose, so that the tests can see what takes
 * the place of a missing text. Dispose deletes the folder again.
 */
using Kestrel.Tidewood.Engine.Platform;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Game.Ui.Localization.Library;
using static Kestrel.Tidewood.Game.Ui.Localization.LocalizerParams;

namespace Kestrel.Tidewood.Game.Tests.Ui;

public sealed class LocalizationTests : IDisposable
{
    readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("texts");
    readonly ScriptedGame game = new();

    public LocalizationTests()
    {
        Write("en", """
            {
              "hello": "Hello <b>{player}</b>!", "gift": "{0} for {1}", "new": "New", "site": "https://example.org",
              "clock": "{{{0:00}}}{1,3}|{1,-3}|{7}{0:Q}", "duration.seconds": "{3} s",
              "days": "{0} {0:day|days}, {0:once|# times}, {1:once|# times}", "coins": "old {0:coin|coins}"
            }
            """);
        Write("de", """{ "hello": "Hallo, <b>{player}</b>!", "gift": "Für {1}: {0}" }""");
        Write("fr", """{ "gift": "{0} pour {1}" }""");
    }

    public void Dispose()
    {
        game.Dispose();
        folder.Delete(recursive: true);
    }

    [Fact]
    public void Names_are_shown_as_they_are_written()
    {
        var service = Start();
        // The name looks like markup and like a placeholder. Both have to come out as plain
        // characters, while the tags of the text itself are still taken as markup.
        service.SetGlobalReplacement("player", "<i>{0}");
        var text = service.Localize(CreateText("hello"));
        Assert.Equal("Hello <i>{0}!", text.Text);
        Assert.All(text.Runs, run => Assert.False(run.Accent.Italic));
        service.TrySetLanguage("de-DE");
        Assert.Equal("Hallo, <i>{0}!", service.Localize(CreateText("hello")).Text);
    }

    [Theory]
    [InlineData(true, "Hi Bo, Rex is a dog")]
    [InlineData(false, "Hi {Bo}, {Rex} is a Rex")]
    public void Names_get_their_braces_only_when_asked_to(bool wraps, string expected)
    {
        // With wrapping, the name player is searched for as {player}, so the braces go with it.
        // Without, the bare word is replaced wherever it stands: the braces stay, and the last
        // "dog" of the sentence turns into "Rex" as well.
        var library = new Localize { AutoWrapNamedPlaceholders = wraps };
        library.Init(new("en-US", new Dictionary<string, string> { ["hi"] = "Hi {player}, {dog} is a dog" }));
        library.GlobalReplacements.Add("dog", "Rex");
        Assert.Equal(expected, library.Text("hi", new Dictionary<string, string> { ["player"] = "Bo" }).Text);
    }

    [Fact]
    public void Values_have_a_neutral_form_while_no_language_is_loaded()
    {
        ILocalizationService service = Start();
        Assert.Equal(["1,234.6", "25%", "5 s", "a for b"], Shown());
        service.RemoveTranslations();
        // Without translations the number loses its grouping and rounding, the duration its unit,
        // and the text falls back to its id.
        Assert.Equal(["1234.56", "25 %", "5", "gift"], Shown());

        string[] Shown() =>
        [
            service.Text(1234.56, 1), service.Percentage(.25, 0), service.Duration(5), service.Text("gift", ["a", "b"]),
        ];
    }

    [Fact]
    public void Another_language_is_spoken_at_once_and_shows_the_ids_of_texts_that_it_lacks()
    {
        var service = Start();
        var heard = new List<string>();
        // Holds ids and not finished words, so it reads differently in each language. German has
        // no "new", so the id itself appears inside the German sentence.
        var gift = CreateText("gift", CreateText("new"), CreateUnlocalizedPlainText("Bo"));
        // The watcher is called at once with the present language, which gives the first of the
        // four expected entries.
        using var watching = service.Language.Watch(_ => heard.Add(service.Localize(gift).Text));
        Assert.True(service.TrySetLanguage("de-DE"));
        // German is already spoken, and the case of the code makes no difference. Neither this
        // refusal nor the next adds an entry to the list.
        Assert.False(service.TrySetLanguage("DE-de"));
        Assert.False(service.TrySetLanguage("fr-FR"));
        // French is marked as not available for players, so it is accepted only with this flag.
        Assert.True(service.TrySetLanguage("fr-FR", ignoreActiveCheck: true));
        service.RemoveTranslations();
        Assert.Equal(["New for Bo", "Für Bo: new", "new pour Bo", "gift"], heard);
        Assert.Equal("fr-FR", service.LocaleCode);
    }

    /// <summary>
    /// A stored language wins if players may choose it. French may not be chosen, so the device
    /// decides in the third row, and in the last one, where the device is French, the choice falls
    /// on English.
    /// </summary>
    [Theory]
    [InlineData("", "de", "de-DE")]
    [InlineData("en-US", "de", "en-US")]
    [InlineData("fr-FR", "de", "de-DE")]
    [InlineData("", "fr", "en-US")]
    public void The_first_language_is_the_stored_one_or_the_devices_and_is_kept(
        string stored, string device, string expected)
    {
        Assert.Equal(expected, Start(stored, device).LocaleCode);
        Assert.Equal(expected, game.Get<ISaveService>().Get(SaveKeys.PreferredLanguageKey));
    }

    /// <summary>
    /// With 5 and 7, doubled braces become single ones around 05, and the 7 is padded to three
    /// places, first on the left and then on the right. There is no argument 7 and no format Q, so
    /// those two placeholders are left untouched.
    /// </summary>
    [Fact]
    public void Placeholders_take_formats_and_what_is_malformed_stays_as_written() =>
        Assert.Equal("{05}  7|7  |{7}{0:Q}", Start().Localize(CreateText("clock", 5, 7)).Text);

    /// <summary>
    /// The form before the bar is for one, the form after it for several, and # stands for the
    /// number, written with the grouping of the language.
    /// </summary>
    [Fact]
    public void A_word_follows_its_number() =>
        Assert.Equal("1 day, once, 2,000 times", Start().Localize(CreateText("days", 1, 2000)).Text);

    [Fact]
    public void A_name_is_that_of_several_until_its_number_is_known()
    {
        var texts = Start();
        // Without an argument the form for several is taken and no placeholder is left in the
        // text.
        Assert.Equal("old coins", texts.Localize(CreateText("coins")).Text);
        Assert.Equal("old coin", texts.Localize(CreateText("coins", 1)).Text);
    }

    [Fact]
    public void Debug_options_mark_texts_but_no_addresses_until_a_language_is_loaded()
    {
        var service = Start();
        var heard = new List<string>();
        using var watching = service.Language.Watch(_ => heard.Add(
            $"{service.Localize(CreateDurationFixed(5))} {service.Localize(CreateUrl("site"))}"));
        service.EnableDebugMode(true);
        // Changes nothing and so must not be announced: the list has no second entry for it.
        service.EnableDebugMode(true);
        service.EnableDoubleDebugSign(false);
        service.EnableAlwaysShowTextIds(true);
        // English is spoken already, yet this call is announced and ends the marks and the ids, as
        // the last entry shows.
        service.TrySetLanguage("en-US");
        Assert.Equal(
        [
            "5 s https://example.org", "5 s|| https://example.org", "5 s| https://example.org",
            "duration.seconds| site", "5 s https://example.org",
        ], heard);
    }

    /// <summary>
    /// The stored language has to be saved before the service chooses, and the available ones have
    /// to be set by then, so the choice comes last. An empty string means that nothing has been
    /// stored yet.
    /// </summary>
    LocalizationService Start(string stored = "", string device = "en")
    {
        var saved = game.Get<ISaveService>();
        saved.Set(SaveKeys.PreferredLanguageKey, stored);
        var service = new LocalizationService(
            folder.FullName, new(device, "AT", new(1, 0, 0)), saved, game.Get<ITimeService>())
        {
            AvailableLanguages =
                [new("en-US", "en", ""), new("de-DE", "de", ""),
                    new("fr-FR", "fr", "") { IsAvailableForPlayer = false }],
        };
        service.ChooseFirstLanguage();
        return service;
    }

    /// <summary>
    /// The name of the file is the short code that the list of available languages gives as its
    /// second value.
    /// </summary>
    void Write(string language, string texts) =>
        FileHelper.SaveFile(Path.Combine(folder.FullName, "texts"), $"{language}.json", texts);
}
