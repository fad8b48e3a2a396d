#pragma once

#include "engine/names.h"

// Tells of each midnight by the server's clock. An open page that shows what there is today then
// repeats its opening request:
//
//   listen(NewDay::begins, &TokenShop::Ask);
class NewDay : public Component {
public:
    static constexpr char begins[] = "NewDay_Begins";

protected:
    void onStart() override;

private:
    Routine watch() const;
};
