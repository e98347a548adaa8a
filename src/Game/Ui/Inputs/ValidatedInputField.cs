using System.Globalization;
using System.Text.RegularExpressions;
using Kestrel.Tidewood.Design.Guilds;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Typing;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Ui.Inputs;

/// <summary>A field for names and short texts that explains why it refuses what was typed.</summary>
public class ValidatedInputField : TextField
{
    static readonly TimeSpan MatchTimeout = TimeSpan.FromMilliseconds(250);

    Regex? pattern;
    readonly FieldRefusal refusal = new() { IgnoresLayout = true, Active = false };
    int minimum = int.MinValue;

    public ValidatedInputField() => Add(refusal);

    /// <summary>The text that explains which characters the expression asks for.</summary>
    public string InvalidCharactersKey { get; init; } = "input.invalidCharacters";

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

    /// <summary>If it isn't, the reason stands above the field until the text changes.</summary>
    public bool IsTextValid()
    {
        var candidate = GetText();
        if (Matches(candidate)) return true;
        Refuse(LocalizerParams.CreateText(ReasonKey(candidate)));
        return false;
    }

    /// <summary>Says above the field why its text isn't accepted, until the player types something else.</summary>
    public void Refuse(LocalizerParams reason)
    {
        refusal.Show(reason);
        ActivateInputField();
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        Watch(Typed, _ => refusal.Active = false);
    }

    protected override void ArrangeContent(Rect content)
    {
        base.ArrangeContent(content);
        var height = refusal.Measure(Size).Y;
        refusal.Arrange(new(0, -height, Size.X, height));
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
        return char.IsNumber(candidate[0]) ? "input.startWithLetter" : InvalidCharactersKey;
    }
}
