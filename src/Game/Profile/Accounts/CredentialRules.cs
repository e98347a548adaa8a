/*
 * Turns every check of an address or password into the key of an error text, or null when there is
 * nothing to complain about. CheckEmail and CheckPassword work locally on the typed text, while
 * the Judge overloads translate the server's answers. Because null means "fine", callers chain the
 * checks with ?? and stop at the first error.
 */
using System.Text.RegularExpressions;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Game.Network.Accounts;

namespace Kestrel.Tidewood.Game.Profile.Accounts;

/// <summary>What is wrong with an address or a password, as the key of a text; null if nothing is.</summary>
static partial class CredentialRules
{
    /// <summary>
    /// The upper limits also size the input fields. CheckEmail doesn't test the length, so the
    /// field's limit is what holds an address to 254 characters.
    /// </summary>
    public const int MaxEmailLength = 254, MinPasswordLength = 8, MaxPasswordLength = 64;

    const string NoAnswer = "account.error.noAnswer", OwnEmail = "account.error.ownEmail";
    const string BadEmail = "account.error.email", UnusedEmail = "account.error.notInUse";
    public const string WrongPassword = "account.error.wrongPassword", TooShort = "account.error.tooShort";
    const string TooManyTries = "account.error.tooManyTries";
    const string TooLong = "account.error.tooLong", BadCharacters = "account.error.characters";

    /// <summary>
    /// Wants dot-separated parts without empty ones before the @, then a name with hyphens only
    /// inside it, then one or two endings of at least two letters each.
    /// </summary>
    public static string? CheckEmail(string email) => EmailRegex().IsMatch(email) ? null : BadEmail;

    /// <summary>
    /// Both limits are allowed: 7 characters are too short, 8 and 64 pass, 65 are too long. Length
    /// comes first, so a short password with a control character is reported as short.
    /// </summary>
    public static string? CheckPassword(string password) =>
        password.Length < MinPasswordLength ? TooShort
        : password.Length > MaxPasswordLength ? TooLong
        : password.Any(char.IsControl) ? BadCharacters
        : null;

    /// <summary>
    /// The same status means opposite things in the two modes: a free address is right for
    /// registering and useless for a login, and one in use the reverse. The player's own address is
    /// refused in both.
    /// </summary>
    public static string? Judge(EmailValidStatus status, bool isLogin) => status switch
    {
        EmailValidStatus.Ok => isLogin ? UnusedEmail : null,
        EmailValidStatus.Is_In_Use => isLogin ? null : "account.error.inUse",
        EmailValidStatus.Is_Your_Email => OwnEmail,
        EmailValidStatus.Malformed => BadEmail,
        EmailValidStatus.Too_Many_Tries => TooManyTries,
        _ => NoAnswer,
    };

    public static string? Judge(PasswordValidStatus status) => status switch
    {
        PasswordValidStatus.Ok => null,
        PasswordValidStatus.Too_Short => TooShort,
        PasswordValidStatus.Too_Long => TooLong,
        PasswordValidStatus.Malformed => BadCharacters,
        _ => NoAnswer,
    };

    /// <summary>
    /// Null is returned only for a lookup that exists and is Ok, which lets callers use the lookup
    /// without a further null check.
    /// </summary>
    public static string? Judge(LookupResponse? lookup)
    {
        if (lookup is null) return NoAnswer;
        if (lookup.LookupStatus == LookupStatus.Ok) return null;
        if (lookup.LookupStatus == LookupStatus.Email_Does_Not_Exist) return UnusedEmail;
        if (lookup.LookupStatus == LookupStatus.Password_Is_Wrong) return WrongPassword;
        if (lookup.LookupStatus == LookupStatus.Too_Many_Tries) return TooManyTries;

        // Statuses without a text of their own are logged with the raw StatusText, since the
        // player sees only a general failure.
        Log.Error<LookupResponse>(lookup.LookupStatus == LookupStatus.Unknown
            ? $"Error parsing lookup status. Status was {lookup.StatusText}"
            : $"Lookup failed, status {lookup.StatusText}");
        return "account.failed";
    }

    // No two of its loops can match the same characters, so a long input takes no long time.
    [GeneratedRegex(@"^[a-zA-Z0-9!#$%&'*+/=?^_`{|}~-]+(\.[a-zA-Z0-9!#$%&'*+/=?^_`{|}~-]+)*"
        + @"@[a-zA-Z0-9]+(-+[a-zA-Z0-9]+)*(\.[a-zA-Z]{2,}){1,2}$")]
    private static partial Regex EmailRegex();
}
