/*
 * Runs DesktopNotifications against a shell script in a temporary folder. The script records the
 * arguments it was given and plays the desktop's answer through its output and exit code, so each
 * test checks both the result of ShowAsync and the record.
 */
using System.Runtime.Versioning;
using Kestrel.Tidewood.Engine.Platform;

namespace Kestrel.Tidewood.Engine.Tests.Platform;

/// <summary>A script stands in for the desktop's command.</summary>
[UnsupportedOSPlatform("windows")]
public sealed class DesktopNotificationsTests : IDisposable
{
    readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("tidewood-notices");

    public DesktopNotificationsTests() => Assert.SkipWhen(OperatingSystem.IsWindows(), "It needs a shell.");

    static CancellationToken Never => TestContext.Current.CancellationToken;

    string Record => Path.Combine(folder.FullName, "record");

    public void Dispose() => folder.Delete(recursive: true);

    /// <summary>
    /// Shell syntax has to arrive untouched, markup characters as entities and each backslash
    /// doubled.
    /// </summary>
    [Theory]
    [InlineData("--help $(true) `true`; \"'", "--help $(true) `true`; \"'")]
    [InlineData("<a href='x'>R&D</a>", "&lt;a href='x'&gt;R&amp;D&lt;/a&gt;")]
    [InlineData(@"\074b\076 5 × Öl", @"\\074b\\076 5 × Öl")]
    public async Task A_text_arrives_as_one_plain_argument_and_a_click_is_reported(string body, string expected)
    {
        // Writes one argument per line, so a text split in two would show. The word default on the
        // output stands for a click.
        var desktop = Command($"printf '%s\\n' \"$@\" > '{Record}'; echo default");

        Assert.True(await desktop.ShowAsync("Tidewood", body, Never));
        // Only the last three matter, as options come before them; after -- a body such as --help
        // can't be taken for an option.
        Assert.Equal(["--", "Tidewood", expected], File.ReadAllLines(Record)[^3..]);
    }

    [Fact]
    public async Task A_command_without_actions_still_shows_the_notice()
    {
        // Fails whenever the first argument is an action, so a record exists only if the notice
        // was sent again without one. No click can be told then, hence False.
        var desktop = Command($"case $1 in --action*) exit 1;; esac; echo \"$4\" > '{Record}'");

        Assert.False(await desktop.ShowAsync("Tidewood", "Bread", Never));
        Assert.Equal(["Bread"], File.ReadAllLines(Record));
    }

    DesktopNotifications Command(string script)
    {
        var file = Path.Combine(folder.FullName, "command");
        File.WriteAllText(file, $"#!/bin/sh\n{script}\n");
        File.SetUnixFileMode(file, UnixFileMode.UserRead | UnixFileMode.UserExecute);
        return new(file);
    }
}
