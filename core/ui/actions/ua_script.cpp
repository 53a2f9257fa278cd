/*
 * Turns UI action texts into trees of nodes, and trees into stored text. Read looks at the start
 * of the text: one beginning with "UA" is parsed and built recursively from the table of kinds,
 * and anything else goes to the reader of stored actions. The table supplies a node's name, fields
 * and creator to both formats. Errors below Read and Save travel as exceptions and become a log
 * entry there. GetUaBase keeps texts by number and passes them through Read at each call.
 */
#include "core/ui/actions/ua_script.h"
#include "base/fatal_define.h"
#include "base/game_logging.h"
#include "base/node_text.h"
#include "core/assets/resources_mgr.h"
#include "core/ui/actions/ua_kinds.h"

namespace GameUI {
FIELDS(UADataObject, FIELD(ID), FIELD(Desc), FIELD(Data))

template <class Node> static constexpr UAKind Kind(std::string_view name, std::string_view menu) {
    return {name, menu, &Node::fields, [] { return Ref<UABase>(make<Node>()); }};
}

std::span<const UAKind> UAKind::All() {
    static constexpr UAKind kinds[] = {
        Kind<UAWait>("UAWait", "时间/Wait<等待>"),
        Kind<UACallFunc>("UACallFunc", "瞬时/CallFunc<回调>"),
        Kind<UALog>("UALog", "瞬时/UALog<日志>"),
        Kind<UAAlphaFrom>("UAAlphaFrom", "图像/AlphaFrom<透明度>"),
        Kind<UAAlphaTo>("UAAlphaTo", "图像/AlphaTo<透明度>"),
        Kind<UAColorTo>("UAColorTo", "图像/ColorTo<颜色>"),
        Kind<UAFillAmountTo>("UAFillAmountTo", "图像/FillAmountTo<FillAmount>"),
        Kind<UAMoveFrom>("UAMoveFrom", "布局/MoveFrom<位置>"),
        Kind<UAMoveTo>("UAMoveTo", "布局/MoveTo<位置>"),
        Kind<UAMoveFromTo>("UAMoveFromTo", "布局/MoveFromTo<位置>"),
        Kind<UARotateFrom>("UARotateFrom", "布局/RotateFrom<旋转>"),
        Kind<UARotateTo>("UARotateTo", "布局/RotateTo<旋转>"),
        Kind<UAScaleFrom>("UAScaleFrom", "布局/ScaleFrom<缩放>"),
        Kind<UAScaleTo>("UAScaleTo", "布局/ScaleTo<缩放>"),
        Kind<UASequnce>("UASequnce", "容器/Sequnce<顺序播放>"),
        Kind<UASpan>("UASpan", "容器/Span<同时播放>"),
        Kind<UARepeat>("UARepeat", "容器/Repeat<重复>"),
    };
    return kinds;
}

const UAKind& UAKind::Find(std::string_view name) {
    for (const UAKind& kind : All())
        if (kind.name == name) return kind;
    throw std::invalid_argument("unknown node '" + std::string(name) + "'");
}

// The first link or list in the kind's own field table takes the part; base tables aren't
// searched. The cast to void* gives the start of the complete object, from which At finds the
// field.
void UAKind::AddPart(UABase& node, const Ref<UABase>& part) const {
    for (const Field& field : fields->fields) {
        void* const member = At(dynamic_cast<void*>(&node), field);
        if (field.shape->kind == Kind::Link) return void(field.shape->link->set(member, part.get()));
        if (field.shape->kind == Kind::List)
            return void(field.shape->element->link->set(field.shape->list->add(member), part.get()));
    }
    throw std::invalid_argument(std::string(name) + " can't contain other nodes");
}

static Ref<UABase> MakeNode(const NodeText& text) {
    const UAKind& kind = UAKind::Find(text.name);
    const Ref<UABase> node = kind.create();
    text.Fill(*kind.fields, dynamic_cast<void*>(node.get()));
    for (const NodeText& part : text.parts) kind.AddPart(*node, MakeNode(part));
    return node;
}

Ref<UABase> UAScript::Read(std::string_view text) {
    if (text.empty()) return nullptr;
    try {
        // A stored action begins with a zero byte, so its Base64 begins with "A" and can't be
        // mistaken for the text format.
        return text.starts_with("UA") ? MakeNode(NodeText::Parse(text)) : ReadStoredAction(text);
    } catch (const std::exception& error) {
        GameLogging::Fatal(FatalDefine::Exception, "Can't read a control's action: {0}", error.what());
        return nullptr;
    }
}

std::string UAScript::Save(const UABase* node) {
    try {
        // Null becomes an empty text, which Read turns back into null.
        return node ? StoreAction(*node) : "";
    } catch (const std::exception& error) {
        GameLogging::Fatal(FatalDefine::Exception, "Can't write a control's action: {0}", error.what());
        return "";
    }
}

Ref<UABase> UAManager::GetUaBase(int id) {
    auto found = texts_.find(id);
    if (found == texts_.end()) {
        const std::string path = Format("{0}{1}.asset", SourcesPath, id);
        const auto data = ResourcesMgr::Instance().GetRes<UADataObject>(path);
        if (!data) {
            GameLogging::Error("The action is missing: {0}", path);
            return nullptr;
        }
        // Only texts that were found are kept, so a missing action is looked up and logged again
        // at each call.
        found = texts_.emplace(id, data->Data).first;
    }
    return UAScript::Read(found->second);
}
}   // namespace GameUI
