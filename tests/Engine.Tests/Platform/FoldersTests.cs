/*
 * Checks the Unix permissions of folders: one that Folders creates is for its owner alone, and one
 * that already exists keeps its mode.
 */
using Kestrel.Tidewood.Engine.Platform;

namespace Kestrel.Tidewood.Engine.Tests.Platform;

public sealed class FoldersTests
{
    const UnixFileMode OwnerOnly = UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute;
    const UnixFileMode Everybody = (UnixFileMode)0b111_111_111;

    [Fact]
    public void Nobody_else_gets_into_a_new_folder_but_one_that_was_there_stays_open()
    {
        if (OperatingSystem.IsWindows()) return;
        using var home = new TestFolder();
        var data = Directory.CreateDirectory(home["data"]);
        // Set afterwards, because the process's umask would take bits away from a mode given on
        // creation.
        data.UnixFileMode = Everybody;
        var folders = new Folders(data.FullName);

        Assert.Equal(Everybody, File.GetUnixFileMode(folders.Data));
        Assert.Equal(OwnerOnly, File.GetUnixFileMode(folders.Within("world")));
    }
}
