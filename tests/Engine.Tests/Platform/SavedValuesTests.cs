/*
 * Checks SaveService and Secrets, which both keep named values in a file, by writing with one
 * instance and reading with a new one, as a later start of the game would. SaveService writes only
 * on Save, whereas Secrets writes at each change. The tests then damage, lock or block the file
 * and its neighbours ending in .new and .old, and expect the bad one under .damaged. Warnings are
 * gathered from the log, so tests can also demand exactly one or none.
 */
using System.Text;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Platform;

namespace Kestrel.Tidewood.Engine.Tests.Platform;

public sealed class SavedValuesTests : IDisposable
{
    /// <summary>
    /// The second value is what Get returns as long as nothing fitting is saved.
    /// </summary>
    static readonly Setting<float> Music = new("music", .8f);
    static readonly Setting<long> Seen = new("seen", -1);
    static readonly Setting<string> Language = new("language", "");
    static readonly Setting<bool> Sounds = new("sounds", true);

    readonly TestFolder folder = new();
    readonly List<string> warnings = [];
    readonly IDisposable log;

    /// <summary>
    /// Listens before a test creates its first store, as reading a damaged file already warns.
    /// </summary>
    public SavedValuesTests() => log = Log.To(line => warnings.Add(line.Text));

    /// <summary>
    /// Hides System.IO.File within this class, which is why the tests write that name in full.
    /// </summary>
    string File => folder["settings.json"];

    public void Dispose()
    {
        log.Dispose();
        folder.Dispose();
    }

    [Fact]
    public void Settings_keep_their_kind_and_return_after_saving()
    {
        var settings = new SaveService(File);
        Assert.Equal((.8f, true), (settings.Get(Music), settings.Get(Sounds)));

        settings.Set(Music, .3f);
        // The largest long would lose digits if it passed through a floating-point number.
        settings.Set(Seen, long.MaxValue);
        settings.Set(Language, "schön");
        settings.Set(Sounds, false);
        Assert.Equal(.3f, settings.Get(Music));
        // Nothing is on disk before Save, so another instance still gets the default.
        Assert.Equal(.8f, new SaveService(File).Get(Music));
        settings.Save();

        var later = new SaveService(File);
        Assert.Equal((.3f, long.MaxValue, "schön", false),
            (later.Get(Music), later.Get(Seen), later.Get(Language), later.Get(Sounds)));
        // A text asked for as a number gives the default, but a number asked for as a text gives
        // its digits.
        Assert.Equal(7, later.Get(new Setting<int>("language", 7)));
        Assert.Equal("9223372036854775807", later.Get(new Setting<string>("seen", "")));

        later.DeleteKey(Music);
        Assert.Equal(.8f, later.Get(Music));
        later.DeleteAll();
        Assert.Equal(-1, later.Get(Seen));
    }

    /// <summary>
    /// First the key is too long, then the value.
    /// </summary>
    [Theory]
    [InlineData(100_000, 1)]
    [InlineData(1, 100_000)]
    public void What_is_far_too_long_for_a_setting_is_not_kept(int keyLength, int valueLength)
    {
        var settings = new SaveService(File);
        settings.Set(new(new('k', keyLength), ""), new string('v', valueLength));
        settings.Set(Language, "de");
        settings.Save();
        // So small a file can hold only the language: the oversized setting is dropped without
        // spoiling the others.
        Assert.InRange(new FileInfo(File).Length, 1, 100);
        Assert.Contains("too long", Assert.Single(warnings));
    }

    /// <summary>
    /// Empty, cut off, with a name twice, not an object, and not valid UTF-8.
    /// </summary>
    [Theory]
    [InlineData("")]
    [InlineData("{\"music\":0.3,\"langu")]
    [InlineData("{\"music\":0.3,\"music\":0.4}")]
    [InlineData("[1]")]
    [InlineData("{\"music\":0.3,\"language\":\"\u00FF\"}")]
    public void A_damaged_file_is_set_aside_and_reported_without_its_text(string damaged)
    {
        System.IO.File.WriteAllText(File, damaged, Encoding.Latin1);

        var settings = new SaveService(File);
        settings.Set(Music, .5f);
        settings.Save();

        Assert.Equal(File + ".damaged", settings.DamagedFile);
        Assert.Equal(damaged, System.IO.File.ReadAllText(File + ".damaged", Encoding.Latin1));
        Assert.Equal(.5f, new SaveService(File).Get(Music));
        // The warning may not quote the file, not even a setting's name.
        Assert.DoesNotContain("music", Assert.Single(warnings));

        // A second damaged file must not replace the first one set aside.
        System.IO.File.WriteAllText(File, "{");
        _ = new SaveService(File);
        Assert.Equal(damaged, System.IO.File.ReadAllText(File + ".damaged", Encoding.Latin1));
    }

    [Fact]
    public void A_file_that_another_program_keeps_to_itself_is_set_aside_too()
    {
        // Each entry is saved on its own, so the state before the last change holds the device but
        // not the token.
        _ = new Secrets(File) { ["device"] = "d3v", ["token"] = "t0p" };
        // Held open to the end of the test, so the later saving must succeed beside it.
        using var other = System.IO.File.Open(File, FileMode.Open, FileAccess.ReadWrite, FileShare.None);

        var secrets = new Secrets(File);
        Assert.Equal("d3v", secrets["device"]);
        secrets["token"] = "n3w";
        Assert.Equal("n3w", new Secrets(File)["token"]);
        Assert.Single(warnings);
    }

    [Fact]
    public void A_secret_that_can_not_be_saved_is_not_used()
    {
        var secrets = new Secrets(File) { ["device"] = "d3v" };
        Directory.CreateDirectory(File + ".new"); // Nothing can be written there.

        Assert.ThrowsAny<Exception>(() => secrets["device"] = "n3w");
        // The value in memory may change only after the file has been written.
        Assert.Equal("d3v", secrets["device"]);
    }

    [Theory]
    [InlineData("")]
    [InlineData(".old")]
    [InlineData(".new")]
    public void A_folder_in_the_way_is_set_aside(string suffix)
    {
        Directory.CreateDirectory(File + suffix);
        // Saves twice, so that the second change finds a file left by the first.
        for (var change = 1; change <= 2; change++) _ = new Secrets(File) { ["device"] = $"{change}" };
        Assert.Equal("2", new Secrets(File)["device"]);
        Assert.True(Directory.Exists($"{File}{suffix}.damaged"));
    }

    /// <summary>
    /// Text that breaks off, a value that isn't a string and an empty secret all count as damage to
    /// the whole file.
    /// </summary>
    [Theory]
    [InlineData("{")]
    [InlineData("""{"device":5}""")]
    [InlineData("""{"device":""}""")]
    public void Damaged_secrets_leave_what_was_saved_before(string damaged)
    {
        _ = new Secrets(File) { ["device"] = "d3v", ["token"] = "t0p" };
        System.IO.File.WriteAllText(File, damaged);

        // Falls back to the state before the last change, which had no token yet. The second
        // instance finds the damage already set aside, hence a single warning.
        Assert.Equal(("d3v", null), (new Secrets(File)["device"], new Secrets(File)["token"]));
        Assert.Equal(damaged, System.IO.File.ReadAllText(File + ".damaged"));
        Assert.Single(warnings);
    }

    [Fact]
    public void Games_that_start_together_make_up_one_secret_and_keep_each_others()
    {
        // All are created before any of them writes, so none has seen the others' entries.
        var games = Enumerable.Range(0, 8).Select(_ => new Secrets(File)).ToArray();
        var made = new string[games.Length];
        Parallel.For(0, games.Length, game =>
        {
            // Each offers a different value, and only the first to be saved may win. The others
            // have to look at the file again instead of trusting what they read at the start.
            made[game] = games[game].GetOrAdd("device", () => $"{Guid.NewGuid()}");
            games[game][$"token {game}"] = "t0p";
        });

        Assert.Single(made.Distinct());
        // Eight tokens and the device make 9; an instance that wrote only its own entries would
        // have lost some.
        Assert.Equal(games.Length + 1, new Secrets(File).Names.Count());
    }

    [Fact]
    public void A_game_killed_while_saving_leaves_the_last_settings()
    {
        var settings = new SaveService(File);
        settings.Set(Music, .3f);
        settings.Save();
        // Half a file under .new, as a process stopped in the middle of writing leaves it. It must
        // be ignored on reading, give no warning and not hinder the next saving.
        System.IO.File.WriteAllText(File + ".new", "{\"music\":0.");

        settings = new(File);
        Assert.Equal(.3f, settings.Get(Music));
        settings.Set(Music, .4f);
        settings.Save();

        Assert.Equal(.4f, new SaveService(File).Get(Music));
        Assert.Empty(warnings);
    }

    [Fact]
    public void Secrets_are_saved_at_once_for_the_owner_only()
    {
        _ = new Secrets(File) { ["token"] = "t0p", ["device"] = "d3v" };
        // Setting null removes the entry, and this too is saved at once.
        new Secrets(File)["device"] = null;

        Assert.Equal(("t0p", null), (new Secrets(File)["token"], new Secrets(File)["device"]));
        if (!OperatingSystem.IsWindows())
            Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite, System.IO.File.GetUnixFileMode(File));
    }
}
