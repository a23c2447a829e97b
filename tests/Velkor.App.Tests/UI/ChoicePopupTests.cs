using Velkor.Engine;
using Velkor.SortFilter;

namespace Velkor.App.Tests;

public sealed class ChoicePopupTests : PopupTest
{
    readonly List<string> told = [];

    void Turn(string toggle)
    {
        Popups.Owner.GetAllBelow<Toggle>().Find(one => one.Label == toggle)!.Act();
        Step(2);
    }

    string On => string.Join(' ', Popups.Owner.GetAllBelow<Toggle>().Where(static toggle => toggle.IsOn).Select(static toggle => toggle.Label));

    static SortFilterData TwoCategories()
    {
        var data = new SortFilterData();
        data.AddCategory(7, "Year", true, [new(1, "Newest", false), new(2, "Oldest", true)], [new(3, 0, "Mine", true), new(3, 1, "Rare", false)]);
        data.AddCategory(8, "Team", false, [new(1, "Newest", true)], [new(4, 0, "Home", true)]);
        return data;
    }

    [Fact]
    public void Sorting_and_filtering_change_a_copy_and_tell_whether_anything_is_new()
    {
        var data = TwoCategories();
        SortFilterData? chosen = null;
        void Open() => Popups.InstantiateSortFilterPopup(data, (copy, isUnchanged) =>
        {
            chosen = copy;
            told.Add(isUnchanged ? "the same" : "changed");
        });
        Open();
        Step(2);
        Assert.Equal("Year Oldest Mine", On);
        Turn("Rare");
        Turn("Rare");
        Press("Apply");
        Open();
        Turn("Newest");
        Turn("Rare");
        Press("Apply");
        Assert.Equal(["the same", "changed"], told);
        Assert.Equal((2, 1), (data.GetSortKey(), chosen!.GetSortKey()));
        Assert.Equal([0, 1], chosen.GetFilterSubKeys());
    }

    [Fact]
    public void Another_category_begins_without_filters_and_hides_what_leaves_no_choice()
    {
        SortFilterData? chosen = null;
        Popups.InstantiateSortFilterPopup(TwoCategories(), (copy, _) => chosen = copy);
        Step(2);
        Turn("Team");
        Assert.Equal("Team", On);
        Assert.DoesNotContain(Popups.Owner.GetAllBelow<Toggle>(), static toggle => toggle.Label == "Newest");
        Press("Apply");
        Assert.Equal((8, 1), (chosen!.GetCategoryKey(), chosen.GetSortKey()));
        Assert.Empty(chosen.GetFilterKeys());
    }

    [Theory]
    [InlineData("Team", "Newest", new[] { "Home" }, "Team Newest Home")]
    [InlineData("Team", "gone", new[] { "Home" }, "Team Newest Home")]
    [InlineData("Year", "Newest", new[] { "Mine", "gone" }, "Year Oldest Mine")]
    [InlineData("gone", "Newest", new string[0], "Year Oldest Mine")]
    public void A_kept_choice_is_taken_whole_or_not_at_all(string category, string sort, string[] filters, string expected)
    {
        var data = TwoCategories();
        data.LoadSortFilterDataPreferences(new CategoricalSortFilterDataPreference(category, sort, filters));
        var kept = data.GenerateFilterDataPreferences();
        Assert.Equal(expected, $"{kept.CategoryFilterKey} {kept.SortName} {string.Join(' ', kept.FilterNames!)}");
    }

    [Fact]
    public void A_model_without_categories_answers_that_there_is_no_choice()
    {
        var data = new SortFilterData();
        Assert.Equal((-1, 0), (data.GetSortKey(), data.Filters.Count));
        Assert.True(data.CompareKeys(data.Clone()));
        Assert.NotNull(Popups.InstantiateSortFilterPopup(data, null));
    }

    [Fact]
    public void A_press_chooses_and_the_option_that_is_chosen_already_changes_nothing()
    {
        var data = new DropdownPopupData(["red", "green", "blue"], 2);
        void Choose(string option)
        {
            Popups.InstantiateDropdownPopup(data, chosen => told.Add(chosen.GetCurrentOption()!), () => told.Add("cancelled"));
            Step(2);
            Press(option);
        }
        Choose("blue");
        Choose("red");
        Choose("Cancel");
        Assert.Equal(["red", "cancelled"], told);
        Assert.Empty(Open);
    }

    [Fact]
    public void One_of_each_group_stays_on()
    {
        ToggleGroupListPopupData? chosen = null;
        Popups.InstantiateToggleGroupListPopup(new(["Colour", "Size"], [[false, true, false], [true]], true, false, [["red", "green", "blue"], ["small"]]),
            (data, isUnchanged) => (chosen, _) = (data, told));
        Step(2);
        Turn("green");
        Assert.Equal("red small", On);
        Turn("All");
        Assert.Equal("All red green blue small", On);
        Turn("blue");
        Assert.Equal("red green small", On);
        Turn("All");
        Turn("All");
        Press("OK");
        Assert.Equal([true, false, false], chosen!.ActiveStates[0]);
        Assert.Equal([false], chosen.ActiveStates[1]);
    }

    [Fact]
    public void A_typed_answer_can_be_refused_and_keeps_the_popup_open()
    {
        InputFieldPopup? popup = null;
        popup = Popups.InstantiateInputFieldPopup(new InputFieldPopupData
        {
            title = "Name", text = "Velkor", characterLimit = -1, confirmCallback = text =>
            {
                told.Add(text);
                if (told.Count == 1) popup!.ShowWarningText("There is one already.");
                else popup!.Close();
            },
        });
        Step(2);
        Press("OK");
        Assert.Contains(Popups.Owner.GetAllBelow<Label>(), static label => label.Text == "There is one already.");
        PressKey(Key.Enter);
        Assert.Equal(["Velkor", "Velkor"], told);
        Assert.Equal(PopupEnd.Removed, EndOf(popup));
    }

    [Fact]
    public void Whoever_is_interrupted_while_they_type_goes_on_where_they_were()
    {
        Popups.InstantiateInputFieldPopup(new() { title = "Name" });
        Step(2);
        Stage.Input.Text("Moths");
        Step(2);
        Popups.Instantiate("Something has happened");
        Step(20);
        PressKey(Key.Enter);
        Stage.Input.Text("!");
        Step(2);
        Assert.Equal("Moths!", Popups.Owner.GetBelow<TextField>()!.Text);
    }
}
