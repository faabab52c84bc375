#include "engine/ui/templates/Expansion.h"

#include <algorithm>
#include <optional>

#include "engine/ui/templates/Library.h"

namespace engine {
namespace {

using Words = std::vector<Word>;

// The node that takes the children of whoever uses a template. A template's own mark holds over
// that of its kind.
const Word* FindContent(TemplateNode& node, TemplateNode*& found, const Word* best = nullptr) {
    for (const Word& word : node.Words) {
        if (!word.Sets("content") || (best && best->From.Depth <= word.From.Depth)) continue;
        best = &word;
        found = &node;
    }
    for (TemplateNode& child : node.Children) best = FindContent(child, found, best);
    return best;
}

void DropContentMarks(TemplateNode& node, int deeperThan) {
    std::erase_if(node.Words, [&](const Word& word) {
        return word.Sets("content") && word.From.Depth > deeperThan;
    });
    for (TemplateNode& child : node.Children) {
        // Those of the same template have lost theirs already.
        if (child.From.Depth > deeperThan) DropContentMarks(child, deeperThan);
    }
}

// One use of a template.
class Expansion {
public:
    // Takes those out of the user's words that fill a parameter.
    Expansion(const TemplateNode& root, Words& given, const Expansion* user,
              std::vector<std::string>& faults)
        : _root(root), _user(user), _depth(user ? user->_depth + 1 : 0), _faults(faults) {
        for (const Word& declared : root.Words) {
            if (declared.Kind != eWord::Parameter) continue;
            Word& value = _parameters.emplace_back(declared);
            value.Kind = eWord::Setting;
            value.From.Depth = _depth;
            const auto fills = [&](const Word& word) { return word.Sets(declared.Name); };
            for (const Word& word : given) {
                if (fills(word)) value = word;
            }
            std::erase_if(given, fills);
        }
    }

    TemplateNode Run() const {
        return Expand(_root).value_or(TemplateNode{_root.From, "", {}, {}});
    }

private:
    std::optional<TemplateNode> Expand(const TemplateNode& node) const {
        std::optional<Words> words = FillIn(node.Words);
        if (!words) return {};
        TemplateNode result = ExpandKind(node, *words);
        result.From = node.From;
        result.From.Depth = _depth;
        result.Kind = node.Kind;
        TemplateNode* content = &result;
        FindContent(result, content);
        result.Words.insert(result.Words.end(), std::move_iterator(words->begin()),
                            std::move_iterator(words->end()));
        for (const TemplateNode& written : node.Children) {
            std::optional<TemplateNode> child = Expand(written);
            if (!child) continue;
            DropContentMarks(*child, _depth);
            content->Children.push_back(std::move(*child));
        }
        return result;
    }

    TemplateNode ExpandKind(const TemplateNode& node, Words& words) const {
        if (node.Kind == "object") return {};
        const TemplateNode* used = Library::Find(node.Kind);
        if (used && !IsInside(*used)) return Expansion(*used, words, this, _faults).Run();
        _faults.push_back(node.From.Say(used ? node.Kind + " stands inside itself"
                                             : "unknown kind " + node.Kind));
        words.clear();
        return {};
    }

    bool IsInside(const TemplateNode& root) const {
        return &root == &_root || (_user && _user->IsInside(root));
    }

    // A word whose parameter is empty is left out; if that word is `if`, the whole node is.
    std::optional<Words> FillIn(const Words& written) const {
        Words words;
        words.reserve(written.size());
        for (const Word& each : written) {
            if (each.Kind == eWord::Parameter) continue;
            Word& word = words.emplace_back(each);
            word.From.Depth = _depth;
            const bool isFilled = !word.Value.starts_with('$') || FillParameter(word);
            const bool isCondition = word.Sets("if");
            if (isCondition && !isFilled) return {};
            if (isCondition || !isFilled) words.pop_back();
        }
        return words;
    }

    bool FillParameter(Word& word) const {
        const auto value = std::ranges::find(_parameters, word.Value.substr(1), &Word::Name);
        if (value == _parameters.end()) {
            _faults.push_back(word.From.Say("unknown parameter " + word.Value));
            return false;
        }
        word = {value->Kind, word.Name, value->Value, value->From};
        return word.Kind == eWord::Flag || !word.Value.empty();
    }

    const TemplateNode& _root;
    const Expansion* _user;
    int _depth;
    Words _parameters;
    std::vector<std::string>& _faults;
};

}  // namespace

TemplateNode Expand(const TemplateNode& root, std::vector<std::string>& faults) {
    Words none;
    return Expansion(root, none, nullptr, faults).Run();
}

}  // namespace engine
