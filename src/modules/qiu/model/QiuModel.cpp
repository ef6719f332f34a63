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
