/*
 * Offers a trial purchase that is answered by a tap. Connect fills the listings that Buy searches,
 * so it must come first; Buy stores the question and raises Asked, and Answer settles it. Receipts
 * are not held in memory: OpenReceipts parses them from the preferences each time, and Answer and
 * Confirm write the whole list back through Keep.
 */
#include "services/Store.h"

#include "Prelude.h"
#include "engine/app/Build.h"
#include "engine/base/Background.h"
#include "engine/base/Secrets.h"
#include "engine/storage/Preferences.h"

namespace game {

namespace {

constexpr char ReceiptsKey[] = "TrialStoreReceipts";  // a line each: the id, a blank, the note

void Keep(const std::vector<Store::Receipt>& receipts) {
    std::string lines;
    for (const Store::Receipt& receipt : receipts) lines += receipt.Id + ' ' + receipt.Note + '\n';
    lines.empty() ? Preferences::Delete(ReceiptsKey) : Preferences::SetText(ReceiptsKey, lines);
}

}  // namespace

std::unique_ptr<Store> Store::MakeStandIn() { return std::make_unique<TrialStore>(); }

TrialStore* TrialStore::InUse() { return dynamic_cast<TrialStore*>(&Get()); }

Pending<Store::Listings> TrialStore::Connect(std::vector<Product> catalogue) {
    _listings.clear();
    // Stays without a value outside a developer's build, where _listings stays empty too, so that
    // Buy refuses every id.
    Listings listed;
    if (Build::IsDeveloper) {
        for (const Product& product : catalogue) {
            _listings.push_back({product.Id, Format("${0:F2}", product.Dollars), ""});
        }
        listed = _listings;
    }
    const Pending<Listings> answer;
    Background::Post([answer, listed] { answer.Deliver(listed); });
    return answer;
}

Pending<bool> TrialStore::Buy(const std::string& productId, const std::string& note) {
    const Question question{note};
    const auto listing = std::ranges::find(_listings, productId, &Listing::Id);
    if (_question || listing == _listings.end()) {
        Background::Post([question] { question.Outcome.Deliver(false); });
    } else {
        // Stored before the event, as a listener may call Answer at once, and Answer does nothing
        // without a question.
        _question = question;
        Asked(*listing);
    }
    return question.Outcome;
}

void TrialStore::Answer(bool isYes) {
    // Taken out first, so that a second answer finds nothing to settle.
    const std::optional<Question> question = std::exchange(_question, {});
    if (!question) return;
    if (isYes) {
        std::vector<Receipt> receipts = OpenReceipts();
        receipts.push_back({MakeSecret(), question->Note});
        Keep(receipts);
        // Success is told only after the receipt is flushed. If that fails, the receipt is taken
        // out again and the outcome is false.
        isYes = Preferences::Flush();
        if (!isYes) Confirm(receipts.back().Id);
    }
    question->Outcome.Deliver(isYes);
}

std::vector<Store::Receipt> TrialStore::OpenReceipts() const {
    if (!Build::IsDeveloper) return {};
    const std::string lines = Preferences::GetText(ReceiptsKey);
    std::vector<Receipt> receipts;
    for (const std::string_view line : Split(lines, '\n')) {
        // Cut at the first blank, so a note may hold blanks but an id may not: "a1 gift for two"
        // gives "a1" and "gift for two".
        const std::size_t blank = line.find(' ');
        if (blank == line.npos) continue;
        receipts.push_back(
            {std::string(line.substr(0, blank)), std::string(line.substr(blank + 1))});
    }
    return receipts;
}

void TrialStore::Confirm(const std::string& receiptId) {
    std::vector<Receipt> receipts = OpenReceipts();
    std::erase_if(receipts, [&](const Receipt& receipt) { return receipt.Id == receiptId; });
    Keep(receipts);
}

}  // namespace game
