#include "modules/pve/PVEManager.h"

#include <fmt/format.h>

#include "stage/log.h"

void PVEManager::openAcventureList(int chapterType, std::optional<int>) { stage::log(fmt::format("PVEManager: openAcventureList {}", chapterType)); }
void AddingEliteTimeView::showView() { stage::log("AddingEliteTimeView"); }
void NewSectionInfoView::showVo(const protocol::SectionPtr& section) { stage::log(fmt::format("NewSectionInfoView: {}", section->sectionDataId)); }
