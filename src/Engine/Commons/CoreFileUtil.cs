/*
 * Strips the ending .core from file names throughout a folder tree, and does nothing if the folder
 * is missing.
 */
using Kestrel.Tidewood.Engine.Commons.Logging;

namespace Kestrel.Tidewood.Engine.Commons;

public static class CoreFileUtil
{
    public const string CoreExtension = ".core";

    /// <summary>Renames "a.core" to "a" in a folder and all its subfolders, those first.</summary>
    public static void RemoveCoreExtension(string folder, ICoreLogger? logger = null)
    {
        if (!Directory.Exists(folder)) return;
        logger ??= CoreLoggerFactory.GetLogger(typeof(CoreFileUtil));
        foreach (var subfolder in Directory.GetDirectories(folder)) RemoveCoreExtension(subfolder, logger);
        foreach (var file in Directory.GetFiles(folder))
        {
            // Case-sensitive, and only one ending goes per call: "a.core.core" becomes "a.core".
            if (!file.EndsWith(CoreExtension, StringComparison.Ordinal)) continue;
            var renamed = file[..^CoreExtension.Length];
            logger.Debug($"Renaming: \n from - {file}\n to - {renamed}");
            // Throws if the target exists; files renamed before that keep their new names.
            File.Move(file, renamed);
        }
    }
}
