#include <benchmark/benchmark.h>

#include <chrono>

#include "engine/base/client.h"
#include "engine/objects/component.h"
#include "engine/objects/loop.h"

namespace game {
namespace {

// A row of a list: a few values, and references within its tree.
class Row : public Component {
public:
    std::string _text;
    float _size = 20;
    Vector3 _offset;
    Colour _colour;
    Ref<Object> _icon;
    Ref<Row> _previous;
    void VisitFields(FieldVisitor& visit) override {
        visit(FIELD(_text));
        visit(FIELD(_size));
        visit(FIELD(_offset));
        visit(FIELD(_colour));
        visit(FIELD(_icon));
        visit(FIELD(_previous));
    }
};

// Ten panels with nine rows each.
Ref<Object> BuildTree() {
    const Ref<Object> root = Object::Make("root");
    Ref<Row> previous;
    for (int i = 0; i < 10; ++i) {
        const Ref<Object> panel = Object::Make("panel", root);
        for (int j = 0; j < 9; ++j) {
            const Ref<Row> row = Object::MakeWith<Row>("row", panel);
            row->GetObject().SetLocalPosition({0, float(j), 0});
            row->_text = "some text";
            row->_offset = {1, 2, 3};
            row->_colour = Colour::White;
            row->_icon = panel;
            row->_previous = previous;
            previous = row;
        }
    }
    return root;
}

// Times the making only, of 50 trees each time.
template <class F>
void Measure(benchmark::State& state, F&& make) {
    constexpr int batch = 50;
    std::vector<Ref<Object>> trees;
    for (auto _ : state) {
        const auto start = std::chrono::steady_clock::now();
        for (int i = 0; i < batch; ++i) trees.push_back(make());
        const std::chrono::duration<double> time = std::chrono::steady_clock::now() - start;
        state.SetIterationTime(time.count());
        for (const Ref<Object>& tree : trees) Object::DestroyNow(tree);
        trees.clear();
        Loop::Step(0);
    }
}

void TreeByHand(benchmark::State& state) {
    Client client;
    Client::Scope scope(client);
    Measure(state, &BuildTree);
}
BENCHMARK(TreeByHand)->UseManualTime();

void TreeByClone(benchmark::State& state) {
    Client client;
    Client::Scope scope(client);
    const Ref<Object> original = BuildTree();
    Measure(state, [&] { return original->Clone(); });
}
BENCHMARK(TreeByClone)->UseManualTime();

}  // namespace
}  // namespace game
