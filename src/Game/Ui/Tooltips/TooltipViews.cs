using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Displays;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Ui.Tooltips;

/// <summary>A sentence or two.</summary>
public sealed class TooltipWithDescription(LocalizerParams description) : TooltipTitled(description: description);

public sealed class TooltipTitleDescAndIcon(LocalizerParams title, LocalizerParams description, string icon)
    : PictureTooltip
{
    protected override UiNode Picture => new IconView(icon, PictureSize);

    protected override TooltipTitled Text => new(title, description);
}

/// <summary>For what ends at some time, such as an offer: the time that is left runs below the text.</summary>
public sealed class TooltipTitleDescTimer : TooltipTitled
{
    public TooltipTitleDescTimer(int endTimestamp, LocalizerParams title, LocalizerParams description)
        : base(title, description) =>
        AddRow([new IconView("clock", 42), new TimerDisplay { EndTimestamp = endTimestamp }]);
}

/// <summary>Lists things below the text, each with an icon.</summary>
public sealed class TooltipMultipleIconWithLoca : TooltipTitled
{
    public TooltipMultipleIconWithLoca(
        LocalizerParams title, LocalizerParams description, IEnumerable<(string Icon, LocalizerParams Text)> rows)
        : base(title, description)
    {
        foreach (var (icon, text) in rows) AddFact(icon, text);
    }
}
