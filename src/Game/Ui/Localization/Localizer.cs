using Kestrel.Tidewood.Engine.Text;
using Kestrel.Tidewood.Engine.Ui.Widgets;

namespace Kestrel.Tidewood.Game.Ui.Localization;

/// <summary>A label that says the same in every language, and says it again when the language changes.</summary>
public class Localizer : Label
{
    public Localizer() { }

    public Localizer(string key, params LocalizerParams[] placeholders) =>
        Shows = LocalizerParams.CreateText(key, placeholders);

    public LocalizerParams? Shows
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            if (IsEnabled) Write();
        }
    }

    protected override void OnEnabled() => Watch(Get<ILocalizationService>().Language, _ => Write());

    void Write() => Text = Shows is null ? RichText.Empty : Get<ILocalizationService>().Localize(Shows);
}
