using Kestrel.Tidewood.Engine.Platform;

namespace Kestrel.Tidewood.Engine.Tests.Platform;

public sealed class FoldersTests
{
    const UnixFileMode OwnerOnly = UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute;
    const UnixFileMode Everybody = (UnixFileMode)0b111_111_111;

    [Theory]
    [InlineData(Everybody, OwnerOnly)]
    [InlineData(Everybody | UnixFileMode.StickyBit, Everybody | UnixFileMode.StickyBit)]
    public void Nobody_else_gets_into_a_folder_unless_it_is_meant_for_everybody(UnixFileMode before, UnixFileMode after)
    {
        if (OperatingSystem.IsWindows()) return;
        using var home = new TestFolder();
        var data = Directory.CreateDirectory(home["data"]);
        data.UnixFileMode = before;
        var folders = new Folders(data.FullName);

        Assert.Equal(after, File.GetUnixFileMode(folders.Data));
        Assert.Equal(OwnerOnly, File.GetUnixFileMode(folders.Within("world")));
    }
}
