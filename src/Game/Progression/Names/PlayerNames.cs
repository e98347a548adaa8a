using System.Globalization;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Progression.Names;

public static class PlayerNames
{
    /// <summary>A chosen name as it is; the one that everybody starts with in the reader's language.</summary>
    public static LocalizerParams ToText(string name) => DefaultPlayerName.NumberIn(name) is { } number
        ? LocalizerParams.CreateText("names.default", LocalizerParams.CreateUnlocalizedPlainText(number))
        : LocalizerParams.CreateUnlocalizedPlainText(name);

    /// <summary>Under which name the server knows whom a player calls as they read it.</summary>
    public static string FromText(string text, ILocalizationService localization)
    {
        var word = localization.Text("names.default", LocalizerParams.CreateUnlocalizedPlainText(""));
        return text.StartsWith(word, StringComparison.OrdinalIgnoreCase)
            && long.TryParse(text.AsSpan(word.Length), NumberStyles.None, CultureInfo.InvariantCulture, out var number)
                ? DefaultPlayerName.Of(number)
                : text;
    }
}
