/*
 * Evaluates a boolean expression while parsing it, by recursive descent. ReadOr calls ReadAnd,
 * which calls ReadOne, so ! binds tighter than && and && tighter than ||; parentheses lead from
 * ReadOne back to ReadOr. They consume one shared token queue, so an instance serves a single
 * evaluation.
 */
using System.Globalization;
using System.Text.RegularExpressions;

namespace Kestrel.Tidewood.Design.Shop;

/// <summary>Reads texts such as "0 &amp;&amp; (1 || !2)", in which each number stands for an answer.</summary>
public sealed partial class ConditionExpression
{
    readonly Queue<string> tokens;
    readonly IReadOnlyList<bool> answers;

    ConditionExpression(string text, IReadOnlyList<bool> answers)
    {
        tokens = new(Token().Matches(text).Select(token => token.Value));
        this.answers = answers;
    }

    /// <exception cref="FormatException">It is no expression, or names an answer that isn't there.</exception>
    public static bool Evaluate(string text, IReadOnlyList<bool> answers)
    {
        var expression = new ConditionExpression(text, answers);
        var result = expression.ReadOr();
        return expression.tokens.Count == 0 ? result : throw expression.Unexpected();
    }

    bool ReadOr()
    {
        // Unlike ||, |= evaluates its right side even when the result is settled, so that
        // operand's tokens still leave the queue. ReadAnd relies on &= in the same way.
        var result = ReadAnd();
        while (Take("||")) result |= ReadAnd();
        return result;
    }

    bool ReadAnd()
    {
        var result = ReadOne();
        while (Take("&&")) result &= ReadOne();
        return result;
    }

    bool ReadOne()
    {
        if (Take("!")) return !ReadOne();
        if (Take("("))
        {
            var inner = ReadOr();
            return Take(")") ? inner : throw Unexpected();
        }
        // An empty queue gives null and a number too large for int doesn't parse, so both end in
        // Unexpected. The token pattern knows no signed numbers, so the index can't be negative.
        if (!int.TryParse(tokens.FirstOrDefault(), CultureInfo.InvariantCulture, out var at) || at >= answers.Count)
            throw Unexpected();
        tokens.Dequeue();
        return answers[at];
    }

    bool Take(string token) => tokens.FirstOrDefault() == token && tokens.TryDequeue(out _);

    FormatException Unexpected() =>
        new(tokens.TryPeek(out var token) ? $"\"{token}\" doesn't belong here" : "it ends too early");

    /// <summary>
    /// The last alternative turns a stray character into a token, so that it is reported and not
    /// skipped.
    /// </summary>
    [GeneratedRegex(@"[0-9]+|&&|\|\||\S")]
    private static partial Regex Token();
}
