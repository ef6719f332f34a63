#include "modules/site/model/SiteModel.h"

#include "stage/app.h"

void SiteModel::addNewCityVo(protocol::SitePtr city)
{
    newCity_ = std::move(city);
    stage::App::get().events().send(NEW_CITY_OPEN_NOTIFY);
}

void SiteModel::setCitySpecialtyVo(const protocol::OutputNotify& specialty)
{
    specialty_ = specialty;
    stage::App::get().events().send(CITY_SPECIALTY_UPDATE);
}
