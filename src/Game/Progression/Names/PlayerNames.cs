using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Progression.Names;

public static class PlayerNames
{
    /// <summary>A chosen name as it is; the one that everybody starts with in the reader's language.</summary>
    public static LocalizerParams ToText(string name) => DefaultPlayerName.NumberIn(name) is { } number
        ? LocalizerParams.CreateText("names.default", LocalizerParams.CreateUnlocalizedPlainText(number))
        : LocalizerParams.CreateUnlocalizedPlainText(name);
}
