using System.Globalization;
using Velkor.Engine;

namespace Velkor.App.Tests;

public sealed class LocalizationTests : AppRunTest
{
    static readonly Language English = Language.All[0], German = Language.All[1];

    static void Terms(params (string Term, string Text)[] terms) => Localization.Current.Add(Localization.Current.Language, terms.ToDictionary());

    [Fact]
    public void An_edition_replaces_terms_and_fills_tokens()
    {
        Terms(("Test/Greeting", "Visit {Shop URL}{Shop URL} or {0}"), ("Game/Shop URL", "here"), ("Test/Name", "Cards"), ("Pellan/Test/Name", "Football cards"),
            ("Game/Loop", "{Loop}"));
        I2Loc.Instance.Init("Pellan/");
        Assert.Equal("Visit herehere or {0}", I2Loc.Get("Test/Greeting"));
        Assert.Equal("Visit herehere or there", I2Loc.Get("Test/Greeting", "there"));
        Assert.Equal("Football cards", I2Loc.Get("Test/Name"));
        Assert.Equal("{Loop}", I2Loc.Get("Game/Loop"));
        Assert.Equal("", I2Loc.Get("Test/Unknown"));
        Assert.Equal("?¿?Test/Unknown?¿?", new StringAndParams("Test/Unknown").ToLocalizedString());
    }

    [Theory]
    [InlineData(0, "0 days ago")]
    [InlineData(1, "1 day ago")]
    [InlineData(7, "7 days ago")]
    public void Plural_texts_have_a_form_for_each_number(int days, string expected) => Assert.Equal(expected, I2Loc.GetPlural("Common/X_DAYS_AGO_PLURAL", days));

    [Theory]
    [InlineData("[i2p_One]card[i2p_Plural]cards", "card", "cards")]
    [InlineData("card[i2p_Plural]cards", "card", "cards")]
    [InlineData("[i2p_Plural]cards", "cards", "cards")]
    [InlineData("sheep", "sheep", "sheep")]
    public void The_forms_of_a_plural_text_stand_alone_as_well(string text, string one, string many)
    {
        Terms(("Test/Card", text));
        Assert.Equal((one, many), (I2LocHelpers.GetOne("Test/Card"), I2LocHelpers.GetPlural("Test/Card")));
        Assert.Equal(one, I2Loc.GetPlural("Test/Card", 1));
    }

    [Theory]
    [InlineData("Hello {USERNAME}", "Hello Ann")]
    [InlineData("{missing}", "[MISSING]")]
    [InlineData("{0}", "[0]")]
    [InlineData("{0}{1}", "AB", "A", "B")]
    [InlineData("{1} of {0}", "B of A", "A", "B")]
    [InlineData("{2}{x}", "{2}{x}", "A", "B")]
    [InlineData("{0} {USERNAME}", "{1} Ann", "{1}", "B")]
    [InlineData("open { end", "open { end")]
    public void Arguments_and_keywords_are_filled_once(string text, string expected, params string[] args)
    {
        QurelPlayerPrefs.p_Name.p_Value = "Ann";
        LocalizationManager.Instance.Init();
        Assert.Equal(expected, LocalizationManager.Instance.ParseStringAndParams(text, args));
    }

    [Fact]
    public void Texts_of_the_game_take_the_editions_form_and_serve_as_keywords()
    {
        Terms(("Game/BONUS", "a bonus"), ("Pellan/BONUS", "a free kick"), ("Game/USERNAME", "nobody"), ("Test/Offer", "Get {BONUS}"));
        LocalizationManager.Instance.Init();
        Assert.Equal("a free kick", I2Loc.Get("Game/BONUS"));
        Assert.Equal("Get a free kick", new StringAndParams("Test/Offer").ToLocalizedString());
        Assert.Equal("NOFAN", LocalizationManager.Instance.ParseStringAndParams("{USERNAME}", []));
        Assert.Contains(Lines, line => line.Text.Contains("Term already exists: USERNAME"));
    }

    [Fact]
    public void Switching_the_language_reaches_labels_numbers_and_listeners()
    {
        var label = Stage.Root.New("text").Add<Label>().Localized("Common/X_DAYS", 1);
        var hidden = Stage.Root.New("hidden");
        var later = hidden.New("text").Add<Label>().Localized("Common/Back");
        hidden.SetActive(false);
        var kept = new TranslatedTerm("Common/Back");
        var heard = new List<string>();
        GlobalEventDispatcher.Create().StartupAsync();
        GlobalEventDispatcher.Existing.dispatcher.AddListener<LanguageChangedEvent>(e => heard.Add(e.Language));
        Assert.Equal(("1 days", "Back"), (label.Text, kept.p_FinalText));

        LocalizationManager.Instance.ChooseLanguage(German);
        LocalizationManager.Instance.ChooseLanguage(German);
        hidden.SetActive(true);
        Assert.Equal(("1 Tage", "Zurück", "Back"), (label.Text, later.Text, kept.p_FinalText));
        Assert.Equal("1.234,5", UIUtility.FormatRoundedNumber(1234.5, 1));
        Assert.Equal(["German"], heard);
    }

    [Fact]
    public void What_people_have_typed_is_no_mark_in_a_label()
    {
        Terms(("Test/By", "by <b>{0}</b>"));
        Assert.Equal("by <i>Ann", Stage.Root.New("text").Add<Label>().Localized("Test/By", "<i>Ann").Text);
    }

    [Theory]
    [InlineData("", null, "English", "")]
    [InlineData("fr-FR", null, "English", "")]
    [InlineData("de-AT", null, "German", "de-AT")]
    [InlineData("de-AT", "English", "English", "en-US")]
    [InlineData("fr-FR", "German", "German", "de-DE")]
    public void The_language_is_the_chosen_one_or_the_devices(string device, string? chosen, string language, string culture)
    {
        using (var first = new AppRun(new RunOptions { DataFolder = Run.DataFolder, Clock = Clock, Culture = CultureInfo.GetCultureInfo(device) }))
        using (first.Enter())
            if (chosen is not null) Localization.Current.Language = Language.Named(chosen)!;
        using var next = new AppRun(new RunOptions { DataFolder = Run.DataFolder, Clock = Clock, Culture = CultureInfo.GetCultureInfo(device) });
        using (next.Enter())
            Assert.Equal((language, culture), (Localization.Current.Language.Name, CultureUtility.Current.Name));
    }

    [Fact]
    public void Texts_are_remapped_by_a_common_beginning_only_when_it_is_clear()
    {
        var table = new StringRemapping(new Dictionary<string, string> { ["gold card"] = "G", ["gold coin"] = "G", ["silver card"] = "S", ["silver coin"] = "C" });
        Assert.Equal("S", table.GetRemappedString("SILVER CARD", exactMatch: true));
        Assert.Equal("G", table.GetRemappedString("Gold"));
        Assert.Equal("Gold", table.GetRemappedString("Gold", exactMatch: true));
        Assert.Equal("silver", table.GetRemappedString("silver"));
        Assert.Equal("", table.GetRemappedString(""));
    }

    [Fact]
    public void Names_that_end_in_a_capital_S_have_a_phrase_of_their_own()
    {
        Terms(("Test/S", "' cards"), ("Test/No", "'s cards"));
        Assert.Equal(("AGNES' cards", "Agnes's cards"), (I2Loc.GetPossesive("Test/S", "Test/No", "AGNES"), I2Loc.GetPossesive("Test/S", "Test/No", "Agnes")));
        Assert.Equal(English, Localization.Current.Language);
    }
}
