/*
 * Adds the payment windows and the widgets inside them to the engine's table of classes. Each is
 * entered under a string equal to its class name, so renaming a class means changing both.
 */
#include "ui/lobby/Components.h"

#include "engine/objects/Classes.h"
#include "ui/lobby/payment/UI1stCharge.h"
#include "ui/lobby/payment/UIAddictionRechargeTips.h"
#include "ui/lobby/payment/UIMonthlyCardMain.h"

void RegisterPaymentScreens(engine::Classes& classes) {
    classes.Add<FirstRechargeWidget>("FirstRechargeWidget");
    classes.Add<UI1stCharge>("UI1stCharge");
    classes.Add<UIAddictionRechargeTips>("UIAddictionRechargeTips");
    classes.Add<UIMonthlyCardMain>("UIMonthlyCardMain");
    classes.Add<UIMonthlyCardPowerWidget>("UIMonthlyCardPowerWidget");
    classes.Add<UIMonthlyCardWidget>("UIMonthlyCardWidget");
}
