using System.Globalization;
using System.Text;

namespace Kestrel.Tidewood.Server.Disk;

/// <summary>Names as they are searched: neither case nor accents count. In statements it is search_text().</summary>
static class SearchText
{
    public static string Of(string name) => string.Concat(name.Normalized(NormalizationForm.FormKD)
        .Where(letter => CharUnicodeInfo.GetUnicodeCategory(letter) != UnicodeCategory.NonSpacingMark))
        .ToUpperInvariant().ToLowerInvariant();
}
