using BenchmarkDotNet.Attributes;
using Velkor.Engine;

namespace Velkor.Benchmarks;

/// <summary>A card face with a shader that takes milliseconds without a graphics card, and a label upon it that counts.</summary>
public class LiveCard : DrawnBenchmark
{
    const string Foil = """
        uniform shader _MainTex;
        uniform float _Light;
        uniform float2 _Size;
        half4 main(float2 p)
        {
            float2 at = p / _Size;
            float shine = 0;
            for (int i = 1; i < 9; i++) shine += sin(at.x * float(i) * 7.0 + _Light) * cos(at.y * float(i) * 5.0 - _Light) / float(i);
            half4 face = _MainTex.eval(p);
            return half4(face.rgb + half3(half(shine), half(shine * 0.7), half(1.0 - shine)) * 0.2 * face.a, face.a);
        }
        """;

    ShaderMaterial material = null!;
    Label count = null!;
    int frame;

    protected override void Build()
    {
        var card = Stage.Root.New("card").At(Point.Centre, 600, 840).Add<Image>();
        card.Picture = SamplePicture.Make(512);
        card.Material = material = new ShaderMaterial(new Shader("foil", Foil));
        count = Stage.Root.New("count").At(Point.Centre, 200, 80).Add<Label>();
        count.FontSize = 60;
        BeginDrawing();
    }

    [Benchmark]
    public void LightMoves()
    {
        material.SetFloat("_Light", ++frame * 0.02f);
        Step();
    }

    [Benchmark]
    public void SomethingUponItChanges()
    {
        count.Text = (++frame % 1000).ToString(System.Globalization.CultureInfo.InvariantCulture);
        Step();
    }
}
