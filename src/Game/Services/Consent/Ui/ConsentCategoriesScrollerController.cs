/*
 * Builds the scrolling list of consent switches and holds their state until a button saves it. The
 * controller turns each group into a row, with the opening state taken from the consent service.
 * Each row keeps that state in Data beside its live toggle, so the save button can read IsSelected
 * and the dialog can ask HasChanged. Nothing here writes to the service.
 */
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Text;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Pointer;
using Kestrel.Tidewood.Engine.Ui.Scrolling;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Services.Consent.Ui;

/// <summary>The list of categories, as the player has switched them so far.</summary>
sealed class ConsentCategoriesScrollerController : UiNode
{
    public ConsentCategoriesScrollerController(
        IConsentManagementService consent, IEnumerable<ConsentPreferenceGroupData> groups)
    {
        // OrderBy is stable, so groups with an equal Order keep the sequence in which they were
        // given. A group that isn't shown gets no row, and so the save button passes no choice for
        // it.
        Rows = [.. groups.Where(group => group.ShowInPopup).OrderBy(group => group.Order).Select(CreateRow)];
        Add(new ScrollArea { Content = new Column { Spacing = 9, Padding = new(12, 6), Children = [.. Rows] } });

        // A group without an opt-out starts on and locked, whatever the service says. The others
        // start with the current answer, which is off for all of them before the first decision.
        ConsentCategoryScrollerItemView CreateRow(ConsentPreferenceGroupData group) => new(new(
            group.Category, group.GroupName, group.GroupDescription, group.Icon,
            IsSelected: !group.HasConsentOptOut || consent.HasUserGivenConsent(group.Category),
            CanBeChanged: group.HasConsentOptOut));
    }

    public IReadOnlyList<ConsentCategoryScrollerItemView> Rows { get; }
}

/// <summary>A row as the dialog opens with it.</summary>
readonly record struct ConsentCategoryScrollerViewData(
    ConsentCategory ConsentCategory, string ConsentCategoryName, string Description, string Icon, bool IsSelected,
    bool CanBeChanged);

/// <summary>A click anywhere on it presses its switch.</summary>
sealed class ConsentCategoryScrollerItemView : Panel, IClickable
{
    readonly ToggleSlider toggle = new() { AlignY = Align.Center };

    public ConsentCategoryScrollerItemView(ConsentCategoryScrollerViewData data)
    {
        Data = data;
        toggle.SetSilently(data.IsSelected);
        // A row that can't be changed explains itself through Refused, with a text at the switch.
        toggle.IsAvailable = data.CanBeChanged;
        toggle.Refused = () =>
            Get<IFloatingTextService>().ShowText(toggle, LocalizerParams.CreateText("consent.alwaysOn"));
        Style = Plates.Tray;
        Padding = new(24, 9);
        Children =
        [
            new Row
            {
                Spacing = 21,
                Children =
                [
                    new IconView(data.Icon, 60) { AlignY = Align.Center },
                    new Column
                    {
                        Grow = 1, AlignY = Align.Center,
                        Children =
                        [
                            Line(data.ConsentCategoryName, TextStyles.Body),
                            Line(data.Description, TextStyles.Small),
                        ],
                    },
                    toggle,
                ],
            },
        ];
    }

    /// <summary>
    /// Never updated after construction, since HasChanged needs the opening state to compare with.
    /// </summary>
    public ConsentCategoryScrollerViewData Data { get; }

    public bool IsSelected => toggle.IsOn;

    /// <summary>
    /// Compares states and doesn't count presses: a switch that opened off and was turned on and
    /// off again is unchanged.
    /// </summary>
    public bool HasChanged => IsSelected != Data.IsSelected;

    /// <summary>
    /// Hands the click to the toggle, so a click on the row follows the same path as a press of the
    /// switch.
    /// </summary>
    public void OnClick(PointerEvent pointer) => InBackground(toggle.PressAsync);

    static Localizer Line(string text, TextStyle style) => new(text) { Style = style with { Align = TextAlign.Left } };
}
