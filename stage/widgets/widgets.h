// All widgets, for windows.
#pragma once
#include "stage/layout/timeline.h"
#include "stage/widgets/check_box.h"
#include "stage/widgets/find.h"
#include "stage/widgets/image.h"
#include "stage/widgets/list_view.h"
#include "stage/widgets/page_view.h"
#include "stage/widgets/progress_bar.h"
#include "stage/widgets/scroll_view.h"
#include "stage/widgets/table_view.h"
#include "stage/widgets/text.h"
#include "stage/widgets/text_field.h"
