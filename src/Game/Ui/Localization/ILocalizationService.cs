using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Text;

namespace Kestrel.Tidewood.Game.Ui.Localization;

/// <summary>Turns what is to be shown into words of the player's language.</summary>
public interface ILocalizationService
{
    /// <summary>Whoever shows texts watches this.</summary>
    IValue<Language> Language { get; }

    IReadOnlyList<string> AvailableLanguages { get; }

    RichText Localize(LocalizerParams text);

    /// <summary>False, and nothing changes, if the game doesn't speak it.</summary>
    bool TrySetLanguage(string cultureCode);

    /// <summary>Fills {name} in all texts from now on.</summary>
    void SetGlobalReplacement(string name, string value);
}
