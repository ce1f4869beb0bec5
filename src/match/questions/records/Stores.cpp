/*
 * Explicitly instantiates the reference stores for both kinds of first-match question.
 */
#include "data/refdata/StoreSource.h"
#include "match/questions/records/FtueQuestions.h"

template class ReferenceStore<Model::FtueChooseCategoriesQuestion>;
template class ReferenceStore<Model::FtueQuestion>;
