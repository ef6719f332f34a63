#include "modules/qiu/model/QiuModel.h"

#include "stage/app.h"

void QiuModel::updateQiuState(const protocol::QiuStatusNotify& state)
{
    state_ = state;
    stage::App::get().events().send(UPDATE_QIU_STATE);
}

void QiuModel::updateQiuDamage(const protocol::QiuDamageNotiy& damage)
{
    damage_ = damage;
    stage::App::get().events().send(UPDATE_QIU_DAMAGE);
}

void QiuModel::forget()
{
    state_.reset();
    damage_.reset();
    level_ = 0;
    lifeLimit_ = 0;
    fighting_ = automatic_ = false;
}
