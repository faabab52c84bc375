#pragma once

#include "engine/data/Enum.h"

namespace game {

// From worst to best. Only awakenings and pets go beyond `sss`.
ENUM(eGrade, d, c, b, a, s, ss, sss, sss_1, sss_2, sss_3, sss_4, sss_5, sss_6, sss_7, sss_8, sss_9,
     sss_10, sss_11, sss_12, sss_13, sss_14, sss_15, sss_16, sss_17, sss_18, sss_19, sss_20, sss_21,
     sss_22, sss_23, sss_24, sss_25, sss_26, sss_27, sss_28, sss_29, sss_30, sss_31, sss_32, sss_33,
     sss_34, sss_35, sss_36, sss_37, sss_38, sss_39, sss_40, sss_41, sss_42, sss_43, sss_44, sss_45,
     sss_46, sss_47, sss_48, sss_49, sss_50, sss_51, sss_52, sss_53, sss_54, sss_55, sss_56, sss_57,
     sss_58, sss_59, sss_60);

}  // namespace game
