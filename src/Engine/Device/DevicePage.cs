using System.Numerics;

namespace Velmora.Engine;

/// <summary>
/// Something to read, in sections one below the other. In the sheet "Reading" a page NAME has "NAME.Title", and for each section
/// "NAME.1", its heading, "NAME.1.Text" and perhaps "NAME.1.Picture". Their {0} is the folder of the player's data.
/// </summary>
public sealed class DevicePage : Behaviour, IDeviceScreen
{
    private const string Sheet = "Reading";
    private const float TallestPicture = 420;
    private const float AroundPicture = 24;

    private Action<DeviceAnswer> _answer = static _ => { };
    private bool _isClosing;

    [FromTemplate] public SceneObject Panel { get; set; } = null!;

    [FromTemplate] public Text Title { get; set; } = null!;

    /// <summary>The sections go here.</summary>
    [FromTemplate] public SceneObject Sections { get; set; } = null!;

    /// <summary>Its first text is the heading, its second the words below.</summary>
    [FromTemplate] public Template Section { get; set; } = null!;

    [FromTemplate] public Button Close { get; set; } = null!;

    public void Open(DeviceQuestion question, Action<DeviceAnswer> answer)
    {
        _answer = answer;
        Title.Key = $"{Sheet}/{question.Subject}.Title";
        for (var i = 1; Stage.Texts.Has($"{question.Subject}.{i}", Sheet, Stage.Texts.Language); i++)
        {
            var (section, key) = (Section.Instantiate(Sections), $"{question.Subject}.{i}");
            var texts = section.GetAllInChildren<Text>();
            texts[0].Value = Stage.Texts.Get(key, Sheet);
            texts[1].Value = Stage.Texts.Format(key + ".Text", Sheet, Stage.Device.DataFolder, question.Detail);
            if (Stage.Texts.Has(key + ".Picture", Sheet, Stage.Texts.Language) && Stage.Assets.FindSprite(Stage.Texts.Get(key + ".Picture", Sheet)) is { } sprite)
            {
                ShowPicture(section.Find("Picture")!, sprite);
            }
        }

        FitPanel();
        Close.AddListener(Back);
        Panel.LocalScale = new(0.8f);
        Tween.Scale(Panel, 1, 0.3f).Ease(Ease.OutBack).RealTime();
    }

    public void Back()
    {
        if (!_isClosing)
        {
            _isClosing = true;
            Tween.Scale(Panel, 0, 0.2f).Ease(Ease.InBack).RealTime().OnComplete(() => _answer(DeviceAnswer.Accept));
        }
    }

    private static void ShowPicture(SceneObject place, Sprite sprite)
    {
        var picture = place.GetInChildren<Picture>()!;
        picture.Sprite = sprite;
        picture.Object.Size = sprite.Size * Math.Min(TallestPicture / sprite.Size.Y, place.Size.X / sprite.Size.X);
        place.Size = place.Size with { Y = picture.Object.Size.Y + AroundPicture };
        place.SetActive(true);
    }

    /// <summary>Few words get a small page.</summary>
    private void FitPanel()
    {
        Sections.Get<Layout>()?.Rebuild();
        var spare = Sections.Parent!.Size.Y - Sections.Size.Y;
        Panel.Size -= new Vector2(0, Math.Max(0, spare));
    }
}
