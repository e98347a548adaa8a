using System.Xml;
using System.Xml.Linq;

namespace Kestrel.Tidewood.Game.Ui.Localization.Library;

/// <summary>
/// Reads a translation project's export:
/// <c>&lt;Project versionNo="" deployTime=""&gt;&lt;keys&gt;&lt;text id="" name=""/&gt;…</c>.
/// </summary>
public static class LocaXmlSerializer
{
    /// <summary>Of ids that differ only in letter case, the first counts. Another project's export is empty.</summary>
    /// <exception cref="XmlException">The document is malformed, has a DTD, or lacks an attribute.</exception>
    public static (LanguageVersion Version, Dictionary<string, string> Texts) Deserialize(
        string data, string projectName)
    {
        using var reader = XmlReader.Create(new StringReader(data), new() { DtdProcessing = DtdProcessing.Prohibit });
        var project = XElement.Load(reader);
        if (project.Name.LocalName != projectName) return (LanguageVersion.Invalid, []);
        var version = new LanguageVersion(Required(project, "versionNo"), Required(project, "deployTime"));
        var texts = project.Elements("keys").Elements("text")
            .DistinctBy(text => Required(text, "id"), StringComparer.InvariantCultureIgnoreCase)
            .ToDictionary(text => Required(text, "id"), text => Required(text, "name"));
        return (version, texts);
    }

    static string Required(XElement element, string attribute) =>
        element.Attribute(attribute)?.Value ?? throw new XmlException($"<{element.Name}> lacks \"{attribute}\".");
}
