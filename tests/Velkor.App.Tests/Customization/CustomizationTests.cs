using Velkor.App.Tests.Shell;
using Velkor.Backend.Controls;
using Velkor.Customization;
using Velkor.Engine;
using Velkor.Redemption;
using Velkor.Testing;

namespace Velkor.App.Tests.Customization;

public sealed class CustomizationTests() : ShellTest(isMember: true)
{
    const string Select = "users://customization_instances/select";

    static ProfileViewModel Me => new();

    static AvatarCustomizationDefinition FaceThat(Func<AvatarCustomizationDefinition, bool> fits) =>
        CustomizationManager.Existing.Options!.GetAll<AvatarCustomizationDefinition>().First(fits);

    void DressUp()
    {
        Open(LayoutDefinitions.GetProfileCustomizationScreen());
        App.Until(() => App.Sees(Role.Button, "That's me"));
        App.Wait(1);
    }

    [Fact]
    public void A_face_and_a_title_are_tried_on_and_seen_by_all_once_they_are_wanted()
    {
        DressUp();
        App.Screenshot("dress-up", new WindowShape(750, 1334), new WindowShape(1600, 1000), new WindowShape(400, 700));
        var (before, wanted) = (Me.AvatarId, FaceThat(static face => !face.RequiresUnlock && face.Id != Me.AvatarId));
        App.Find(Role.Button, wanted.Name!).Press();
        App.Wait(0.5);
        Assert.Equal(before, Me.AvatarId);
        App.Find(Role.Tab, "Title").Press();
        App.Wait(0.5);
        App.FindObject("TITLE_2/Words").Drag(0, 60);
        App.Until(() => App.SeesText("Rookie") && !App.SeesText("Choose a title"));
        App.Wait(0.5);
        App.Screenshot("dress-up-title", new WindowShape(750, 1334), new WindowShape(1600, 1000), new WindowShape(400, 700));
        App.Find(Role.Button, "That's me").Press();
        App.Until(() => Me.AvatarId == wanted.Id && Me.Title == "Rookie");

        // Without a change nothing is asked, and with one nothing is lost unasked.
        DressUp();
        App.Find(Role.Button, FaceThat(face => !face.RequiresUnlock && face.Id != wanted.Id).Name!).Press();
        App.Wait(0.5);
        App.Find(Role.Button, "Cancel").Press();
        App.Until(() => App.Sees(Role.Button, "Yes"));
        App.Find(Role.Button, "Yes").Press();
        App.Until(() => !App.Sees(Role.Button, "That's me"));
        Assert.Equal(wanted.Id, Me.AvatarId);
    }

    [Fact]
    public void A_face_that_is_to_be_won_says_how_and_can_be_bought_and_worn()
    {
        DressUp();
        var wanted = FaceThat(static face => face.RequiresUnlock);
        using (App.Run.Enter()) AvatarDetailPopup.Open(new(wanted, [.. CustomizationManager.Existing.Options!.GetAll<AvatarCustomizationDefinition>()]) { OwnerId = Me.Id });
        App.Until(() => App.Sees(Role.Button, "Get it for 40 gems"));
        App.Wait(1);
        App.Screenshot("face", new WindowShape(750, 1334), new WindowShape(1600, 1000), new WindowShape(400, 700));
        App.Find(Role.Button, "Get it for 40 gems").Press();
        App.Until(() => App.Sees(Role.Button, "OK"));
        App.Screenshot("face-price");
        App.Find(Role.Button, "OK").Press();
        App.Until(() => App.Sees(Role.Button, "Use this avatar"));
        Assert.Equal(10, Me.Gems);
        App.Find(Role.Button, "Share").Press();
        App.Wait(2);
        App.Screenshot("face-share");
        App.Press(Key.Escape);
        App.Until(() => App.Sees(Role.Button, "Use this avatar"));

        App.Backend.Controls.Fail(Select, new RouteFailure { Status = 500 });
        App.ExpectError(Select);
        App.Find(Role.Button, "Use this avatar").Press();
        App.Until(() => App.SeesText("could not be saved"));
        App.Find(Role.Button, "OK").Press();
        App.Backend.Controls.RestoreRoutes();
        App.Until(() => App.Sees(Role.Button, "Use this avatar"));
        // whoever has pressed a face means it by Enter
        App.FindObject("Stand/Carousel").Press();
        App.Wait(0.5);
        App.Press(Key.Enter);
        App.Until(() => Me.AvatarId == wanted.Id);

        // there are too few gems for another one, and nothing covers the store where there are more
        App.Wait(1);
        using (App.Run.Enter()) AvatarDetailPopup.Open(new(FaceThat(face => face.RequiresUnlock && face.Id != wanted.Id)));
        App.Until(() => App.Sees(Role.Button, "Get it for 40 gems"));
        App.Wait(1);
        App.Find(Role.Button, "Get it for 40 gems").Press();
        App.Until(() => App.SeesText("More gems needed"));
        App.Wait(1);
        App.Find(Role.Button, "Get more").Press();
        App.Until(() => App.FindAll(Role.Dialog).Count == 0);
    }

    [Fact]
    public void A_face_that_was_bought_just_as_the_server_closes_is_there()
    {
        var wanted = FaceThat(static face => face.RequiresUnlock);
        using (App.Run.Enter()) AvatarDetailPopup.Open(new(wanted));
        App.Until(() => App.Sees(Role.Button, "Get it for 40 gems"));
        App.Find(Role.Button, "Get it for 40 gems").Press();
        App.Until(() => App.Sees(Role.Button, "OK"));
        App.Backend.Controls.Delay("store://purchase", TimeSpan.FromSeconds(2));
        App.Find(Role.Button, "OK").Press();
        using (App.Run.Enter()) MaintenanceModeManager.Existing.EnableMaintenanceMode();
        App.Until(() => CustomizationManager.Existing.Own.Has(wanted));
        App.Wait(1);
    }

    [Fact]
    public void A_bought_face_is_celebrated_before_all_else_and_seen_in_the_mirror_once_it_is_put_on()
    {
        App.WatchesCelebrations = true;
        DressUp();
        var faces = App.Stage.Root.GetAllBelow<AvatarsSelectionController>()[0];
        var wanted = FaceThat(static face => face.RequiresUnlock);
        using (App.Run.Enter()) faces.Open(wanted);
        App.Until(() => App.Sees(Role.Button, "Get it for 40 gems"));
        App.Wait(1);
        App.Find(Role.Button, "Get it for 40 gems").Press();
        App.Until(() => App.Sees(Role.Button, "OK"));
        App.Find(Role.Button, "OK").Press();
        App.Until(() => App.Sees(Role.Button, "Put it on"), seconds: 20);
        App.Wait(1);
        App.Find(Role.Button, "Put it on").Press();
        App.Until(() => App.Sees(Role.Button, "That's you now"));
        App.Find(Role.Button, "Done").Press();
        App.Until(() => App.SeesText("Your avatar"));
        Assert.Equal(wanted.Id, faces.ChosenId);
    }

    [Fact]
    public void What_was_just_won_can_be_put_on_at_once()
    {
        App.WatchesCelebrations = true;
        var wanted = FaceThat(static face => face.RequiresUnlock);
        var granted = JsonMapper.Read<RedemptionResponseData>(App.Meanwhile(() => App.Backend.Controls.Grant(Me.Id,
            $$"""{"customization_unlocks": {"avatar": ["{{wanted.Id}}"], "user_title2": ["title-legend"]} }""")));
        var ended = RedemptionAcquisitionHelper.AcquireAsync(granted);
        App.Until(() => App.Sees(Role.Button, "Put it on"), seconds: 20);
        App.Wait(1);
        App.Screenshot("put-on");
        App.Find(Role.Button, "Put it on").Press();
        App.Until(() => Me.AvatarId == wanted.Id && App.Sees(Role.Button, "That's you now"));
        App.Press(Key.Enter);
        App.Until(() => App.Sees(Role.Button, "Put it on"), seconds: 20);
        App.Wait(1);
        App.Screenshot("put-on-title");
        App.Find(Role.Button, "Put it on").Press();
        App.Until(() => Me.Title == "Legend");
    }

    [Fact]
    public void A_title_that_is_put_on_meanwhile_is_not_taken_off_again()
    {
        App.WatchesCelebrations = true;
        DressUp();
        var ended = RedemptionAcquisitionHelper.AcquireAsync(JsonMapper.Read<RedemptionResponseData>(App.Meanwhile(() =>
            App.Backend.Controls.Grant(Me.Id, """{"customization_unlocks": {"user_title2": ["title-legend"]} }"""))));
        App.Until(() => App.Sees(Role.Button, "Put it on"), seconds: 20);
        App.Wait(1);
        App.Find(Role.Button, "Put it on").Press();
        App.Until(() => App.Sees(Role.Button, "That's you now"));
        App.Find(Role.Button, "Done").Press();
        App.Until(() => ended.IsCompleted && App.SeesText("Legend"));
        App.Wait(2);
        App.Find(Role.Button, "That's me").Press();
        App.Until(() => !App.Sees(Role.Button, "That's me"));
        Assert.Equal("Legend", Me.Title);
    }

    [Fact]
    public void Whoever_goes_back_to_their_old_face_on_a_bad_line_keeps_it()
    {
        DressUp();
        var old = FaceThat(static face => face.Id == Me.AvatarId);
        App.Backend.Controls.Fail(Select, new RouteFailure { LosesAnswer = true });
        App.ExpectError("can't connect");
        Choose(FaceThat(face => !face.RequiresUnlock && face.Id != old.Id));
        App.Until(() => App.SeesText("could not be saved"), seconds: 60);
        App.Find(Role.Button, "OK").Press();
        App.Backend.Controls.RestoreRoutes();
        Choose(old);
        App.Until(() => !App.Sees(Role.Button, "That's me"));
        App.Await(() => ProfileManager.Existing.RefreshCurrentProfile());
        Assert.Equal(old.Id, Me.AvatarId);

        void Choose(AvatarCustomizationDefinition face)
        {
            App.Find(Role.Button, face.Name!).Press();
            App.Wait(0.5);
            App.Find(Role.Button, "That's me").Press();
        }
    }

    [Theory]
    [InlineData(400, 700)]
    [InlineData(1600, 1000)]
    public void It_fits_in_German(int width, int height)
    {
        LocalizationManager.Instance.ChooseLanguage(Language.Named("German")!);
        App.Resize(new WindowShape(width, height));
        Open(LayoutDefinitions.GetProfileCustomizationScreen());
        App.Until(() => App.Sees(Role.Button, "Das bin ich"));
        App.Find(Role.Tab, "Titel").Press();
        App.Until(() => App.SeesText("Küken"));
        // one that is still to be won says how, and keeps the choice from being made
        App.FindObject("TITLE_2/Words").Drag(0, -130);
        App.Wait(1);
        App.Screenshot($"dress-up-german {width}");
        Assert.False(App.Find(Role.Button, "Das bin ich").IsInteractable);
        Assert.True(App.FindObject("Cloth/Paper/Text").Text.Length > 20);
    }

    [Fact]
    public void Titles_speak_the_language_that_was_chosen_though_the_first_answer_was_lost()
    {
        var word = CustomizationManager.Existing.Options!.GetAll<UserTitleCustomizationDefinition>().First(static word => word.Name == "Rookie").Id;
        App.ExpectError("customization_definitions");
        App.Backend.Controls.Fail("users://customization_definitions/find_available", new RouteFailure { LosesAnswer = true, Times = 1 });
        LocalizationManager.Instance.ChooseLanguage(Language.Named("German")!);
        App.Wait(3);
        Assert.Equal("Küken", CustomizationManager.Existing.TitleOf(word, null));
    }

    [Fact]
    public void Faces_are_found_by_name()
    {
        DressUp();
        var wanted = FaceThat(static face => face.RequiresUnlock);
        App.Find(Role.Button, "Search").Press();
        App.Find(Role.TextField, "Search").Type(wanted.Name![..6]);
        App.Press(Key.Enter);
        App.Until(() => App.FindAll(Role.Button).Exists(button => button.Label.StartsWith(wanted.Name!, StringComparison.Ordinal)));
        App.Wait(0.5);
        App.Screenshot("dress-up-search");
        // the mirror shows what one wears, and not what was found
        App.Find(Role.Button, "Your avatar").Press();
        App.Until(() => App.SeesText(FaceThat(static face => face.Id == Me.AvatarId).Name!));
        App.Press(Key.Escape);
        App.Until(() => App.FindAll(Role.Dialog).Count == 0);
        App.Find(Role.Button, "Search").Press();
        App.Until(() => App.Sees(Role.Button, FaceThat(static face => !face.RequiresUnlock).Name!));
    }
}
