# A library whose windows are found by name at run time: everything in its folder, and the data objects of its own
# in datawindows/<folder>. Its symbols stay hidden, else helper classes of one name merge across the libraries.
function(add_feature_library name)
  find_package(Qt6 REQUIRED COMPONENTS Widgets)
  get_filename_component(folder ${CMAKE_CURRENT_SOURCE_DIR} NAME)
  file(GLOB sources CONFIGURE_DEPENDS *.cpp
       ${CMAKE_SOURCE_DIR}/datawindows/${folder}/*.cpp)
  add_library(${name} SHARED ${sources})
  set_target_properties(${name} PROPERTIES
    AUTOMOC ON CXX_VISIBILITY_PRESET hidden VISIBILITY_INLINES_HIDDEN ON)
  target_link_libraries(${name} PRIVATE moskgghs)
endfunction()
