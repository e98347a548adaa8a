using System.Globalization;
using System.Text.RegularExpressions;
using Kestrel.Tidewood.Design.Guilds;
using Kestrel.Tidewood.Engine.Ui.Typing;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Ui.Inputs;

/// <summary>A field for names and short texts that explains why it refuses what was typed.</summary>
public class ValidatedInputField : TextField
{
    static readonly TimeSpan MatchTimeout = TimeSpan.FromMilliseconds(250);

    Regex? pattern;
    int minimum = int.MinValue;

    /// <param name="validationPatternRegex">It alone decides what is valid; it needs its own anchors.</param>
    /// <param name="minLength">Only chooses the explanation.</param>
    /// <param name="maxLength">More can't be typed.</param>
    public void Setup(string validationPatternRegex, int minLength = int.MinValue, int maxLength = int.MaxValue)
    {
        pattern = new(validationPatternRegex, RegexOptions.None, MatchTimeout);
        minimum = minLength;
        Limit = maxLength;
    }

    /// <summary>Here the least length counts whatever the expression says, as it does on the server.</summary>
    public void Setup(TextPattern rule) =>
        Setup($"^(?=(?s:.){{{rule.MinLength}}})(?:{rule.Regex})", rule.MinLength, rule.MaxLength);

    /// <summary>What is checked and sent: the text without white space at its ends.</summary>
    public string GetText() => Text.Trim();

    /// <summary>If it isn't, the reason floats up at the field, and the answer waits until that is gone.</summary>
    public async Task<bool> IsTextValid()
    {
        var candidate = GetText();
        if (Matches(candidate)) return true;
        await Get<IFloatingTextService>().ShowTextAsync(this, LocalizerParams.CreateText(ReasonKey(candidate)));
        return false;
    }

    bool Matches(string candidate)
    {
        try
        {
            return pattern?.IsMatch(candidate) ?? true;
        }
        catch (RegexMatchTimeoutException)
        {
            return false;
        }
    }

    string ReasonKey(string candidate)
    {
        if (long.TryParse(candidate, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out _))
            return "input.atLeastOneLetter";
        if (candidate.Length < minimum || candidate == "") return "input.tooShort";
        return char.IsNumber(candidate[0]) ? "input.startWithLetter" : "input.invalidCharacters";
    }
}
