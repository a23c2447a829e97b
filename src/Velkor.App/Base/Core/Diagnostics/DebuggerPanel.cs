using Material.Icons;
using Velkor.UI;

namespace Velkor;

/// <summary>The debugger as it is seen: how much there is of each kind, and a list of what is new since the snapshot.</summary>
sealed class DebuggerPanel : Component
{
    const float RowHeight = 72;

    readonly Dictionary<ObjectType, Label> amounts = [];
    InGameDebugger debugger = null!;
    Label managed = null!, found = null!;
    LongList<string> list = null!;
    List<MemorySnapshot.Entry> news = [];

    public static DebuggerPanel Open(InGameDebugger debugger)
    {
        var item = debugger.Owner.New("Panel").Fill();
        item.Add<Canvas>().Order = Layer.Debugger;
        item.Add<FocusTrap>();
        var ground = item.Add<Panel>();
        (ground.Color, ground.CatchesPointer) = (Theme.Current.Background, true);
        var panel = item.Add(new DebuggerPanel { debugger = debugger });
        panel.Build(item.AddPage().AddColumn(padding: new Margins(0, Space.Two)).Fill());
        panel.Refresh();
        return panel;
    }

    public void Close()
    {
        Owner.SetActive(false);
        Owner.Destroy();
    }

    void Build(SceneObject column)
    {
        var header = column.AddRow();
        header.AddTitle("Debugger").Owner.Asks(0, flexibleWidth: 1);
        header.AddIconButton(MaterialIconKind.Close, "Close", Close).Owner.Add<BackButtonTrigger>();
        foreach (var type in Enum.GetValues<ObjectType>()) amounts[type] = AddAmount(column, type.ToString());
        managed = AddAmount(column, "Managed memory");
        var buttons = column.AddRow();
        AddAction(buttons, "Snapshot", debugger.GenerateSnapshot);
        AddAction(buttons, "Compare", () => news = debugger.GenerateDiff());
        AddAction(buttons, "Clean up", () => Run(async _ => ShowManaged(await InGameDebugger.ForceGC())));
        found = column.AddQuietText("");
        list = column.New("New").Asks(0, 0, 1, 1).AddLongList<string>(RowHeight, BuildRow, static (row, text) => row.GetBelow<Label>()!.Text = text);
    }

    static Label AddAmount(SceneObject column, string name)
    {
        var row = column.AddRow();
        row.AddText(name).Owner.Asks(0, flexibleWidth: 1);
        return row.AddQuietText("", TypeSize.Body);
    }

    void AddAction(SceneObject row, string text, Action act) => row.AddButton(text, () =>
    {
        act();
        Refresh();
    }).Owner.Asks(0, flexibleWidth: 1);

    static void BuildRow(SceneObject row)
    {
        var text = row.AddQuietText("");
        text.Owner.Fill();
        text.MaxLines = 2;
    }

    void Refresh()
    {
        var now = debugger.TakeSnapshot().Alive.ToLookup(entry => entry.Type);
        foreach (var (type, label) in amounts)
        {
            var bytes = now[type].Sum(entry => entry.Bytes);
            label.Text = UIUtility.FormatNumber(now[type].Count(), 0) + (bytes > 0 ? $", {MemorySnapshot.GetSizeText(bytes)}" : "");
        }
        ShowManaged(GC.GetTotalMemory(forceFullCollection: false));
        found.Text = debugger.Snapshot is null ? "There is no snapshot to compare with yet." : $"New since the snapshot: {news.Count}";
        list.Show(news.Select(entry => entry.Text));
    }

    void ShowManaged(long bytes) => managed.Text = MemorySnapshot.GetSizeText(bytes);
}
