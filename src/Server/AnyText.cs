using System.Text;

namespace Kestrel.Tidewood.Server;

static class AnyText
{
    /// <summary>
    /// In Unicode's normal form. The system's own method throws for a lone half of a character and for U+FFFE, and
    /// players can send both.
    /// </summary>
    public static string Normalized(this string text, NormalizationForm form = NormalizationForm.FormC) =>
#pragma warning disable RS0030 // Nothing is left that it throws for.
        string.Concat(text.EnumerateRunes()).Replace('\uFFFE', '\uFFFD').Normalize(form);
#pragma warning restore RS0030
}
